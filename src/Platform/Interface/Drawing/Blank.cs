namespace Platform;

/// <summary>Draws nothing and takes hits: what keeps input from everything behind it.</summary>
public sealed class Blank : Graphic
{
    protected override void Build(DrawList list) { }
}
