namespace Game;

/// <summary>Gains that are summed up on the device, with the place that the player reached last.</summary>
public sealed class UserCacheData
{
    public int NumberChapter;
    public int NumberLastStepCompleted;
    public int Gold;
    public int Experience;
    public List<EquipmentData>? EquipmentData;
}

public sealed class UserCacheDataModel : JsonPersistence<UserCacheData>
{
    public override string PersistenceName => nameof(UserCacheDataModel);

    public UserCacheData Data
    {
        get => Value ?? new();
        set => Value = value;
    }
}

public sealed class UserCachDataController : Controller
{
    [Inject] readonly UserCacheDataModel model = null!;

    public UserCacheData Data => model.Data;

    public UserCacheData GetCacheData() => Data;

    /// <summary>Stores the chapter and step of the new record, and adds its gains to the sums.</summary>
    public void AddCacheData(UserCacheData added)
    {
        var sum = Data;
        sum.NumberChapter = added.NumberChapter;
        sum.NumberLastStepCompleted = added.NumberLastStepCompleted;
        sum.Gold += added.Gold;
        sum.Experience += added.Experience;
        sum.EquipmentData = [.. sum.EquipmentData ?? [], .. added.EquipmentData ?? []];
        model.Data = sum;
    }
}
