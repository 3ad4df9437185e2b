namespace Kalvo.Engine.Descriptions.TrajectoryLines;

/// <summary>The line along which an enemy aims; only its view matters.</summary>
[Serializable]
public sealed class TrajectoryLineDescription
{
    public int Id;
    public string? Description;
    public string? View;
}
