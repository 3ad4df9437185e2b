namespace Platform;

/// <summary>Draws nothing and takes hits, so that no input reaches what lies behind it.</summary>
public sealed class Blank : Graphic
{
    protected override void Build(DrawList list) { }
}
