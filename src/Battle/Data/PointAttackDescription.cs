namespace Kalvo.Engine.Descriptions.PointAttacks;

/// <summary>A marker on the point where an attack will strike; only its view matters.</summary>
[Serializable]
public sealed class PointAttackDescription
{
    public int Id;
    public string? Description;
    public string? View;
}
