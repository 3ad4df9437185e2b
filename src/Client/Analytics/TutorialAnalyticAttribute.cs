namespace Game.Analytics;

/// <summary>The number under which a step of the tutorials or of the first download is reported.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TutorialAnalyticAttribute(int step) : Attribute
{
    public int Step => step;
}
