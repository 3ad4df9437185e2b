namespace Platform;

/// <summary>
/// Shows between the elements of a canvas what a camera sees of one layer of the scene: sprites, lines and particles that must lie over a part
/// of the interface. Nothing in the scene hides them. The camera itself has to leave that layer out.
/// </summary>
public sealed class SceneLayerView : Graphic
{
    public required Camera Camera { get; init; }

    /// <summary>The number of the layer, from <see cref="Scene.LayerOf"/>.</summary>
    public required int Layer { get; init; }

    protected override void Build(DrawList list) { }
}
