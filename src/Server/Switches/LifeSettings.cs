namespace Server.Switches;

/// <summary>How many clans the server makes up, and how fast made-up players act: 2 is twice as fast, and at 0 they plan nothing more.</summary>
sealed class LifeSettings
{
    public int Clans { get; set; } = 20;
    public double Pace { get; set; } = 1;
}
