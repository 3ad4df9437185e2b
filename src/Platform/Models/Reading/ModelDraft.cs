namespace Platform.Models;

/// <summary>Bodies that share a material.</summary>
/// <param name="Melt">The size of the soft joints between them; 0 leaves each as it is.</param>
/// <param name="Grain">How much coarser than the rest it is built.</param>
sealed record PartDraft(PartStyle Style, float Melt, float Grain)
{
    /// <summary>In a mirrored pair it looks the same on both sides, as the light in two eyes does.</summary>
    public bool IsUnmirrored { get; init; }

    public List<Body> Bodies { get; } = [];
}

/// <summary>What has been read of a figure so far.</summary>
sealed class ModelDraft
{
    /// <summary>A coarser grid than this would miss arms and tails.</summary>
    const float CoarsestMelt = 0.17f;

    bool isChecked;

    public float Size { get; set; } = 1;
    public bool Leans { get; set; }
    public Skeleton Skeleton { get; } = new();
    public List<PartDraft> Parts { get; } = [];
    public List<ModelClip> Clips { get; } = [];

    /// <summary>Builds the usual skin at once, so that all mistakes show now and none in the middle of a battle.</summary>
    public Model Done(string name)
    {
        var model = new Model(name, Size, [.. Skeleton.Bones], Build, [.. Clips]) { Leans = Leans };
        _ = model.Mesh;
        isChecked = true;
        return model;
    }

    Mesh Build(float grain)
    {
        var mesh = new MeshMaker();
        foreach (var part in Parts)
        {
            if (part.Melt > 0)
                new Melt(part.Bodies, part.Melt, MathF.Min(grain, CoarsestMelt) * part.Grain).Build(mesh);
            else
                foreach (var body in part.Bodies)
                    body.AddTo(mesh, grain * part.Grain);
            mesh.Finish(part.Style);
        }
        // A model of paint alone is a stamp for others.
        if (!isChecked && mesh is { StrayPaint: { } line, LastSolid: not null })
            throw line.Error("this paint misses the part above it; is the sheet in the right place?");
        return mesh.Done(grain);
    }
}
