namespace Game;

public sealed class ChestMaterialData
{
    public int Id;
    public string? Value;
}

public sealed class UserChestMaterialModel : ArrayPersistantModel<ChestMaterialData>
{
    public override string PersistanceName => nameof(UserChestMaterialModel);

    public ChestMaterialData[] Materials
    {
        get => Values;
        set => Values = value;
    }
}

/// <summary>Keeps one text for each material.</summary>
public sealed class UserChestMaterialController : Controller
{
    [Inject] readonly UserChestMaterialModel model = null!;

    public ChestMaterialData[] Materials => model.Materials;

    public bool HaveMaterial(int id) => GetMaterial(id) != null;

    public ChestMaterialData? GetMaterial(int id) => Array.Find(Materials, material => material.Id == id);

    public void AddOrChangeMaterial(int id, string value)
    {
        var known = GetMaterial(id);
        known?.Value = value;
        model.Materials = known != null ? Materials : [.. Materials, new() { Id = id, Value = value }];
    }
}
