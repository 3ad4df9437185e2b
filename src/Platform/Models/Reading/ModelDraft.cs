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

    public float Size { get; set; } = 1;
    public bool Leans { get; set; }
    public Skeleton Skeleton { get; } = new();
    public List<PartDraft> Parts { get; } = [];
    public List<ModelClip> Clips { get; } = [];

    public Model Done(string name) => new(name, Size, [.. Skeleton.Bones], Build, [.. Clips]) { Leans = Leans };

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
        return mesh.Done(grain);
    }
}
