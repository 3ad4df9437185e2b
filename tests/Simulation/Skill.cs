namespace Simulation;

/// <summary>How well the simulated hero plays. The whole campaign is tuned against these numbers: change the data, not them.</summary>
static class Skill
{
    public const int ReactionTicks = 12;

    /// <summary>How far he thinks ahead, in ticks.</summary>
    public const int Foresight = 15;

    /// <summary>The cells that he likes between his body and anything that hurts.</summary>
    public const float SafetyMargin = 0.2f;

    /// <summary>From a monster that can follow he keeps this much more, and once he runs, the lead.</summary>
    public const float Distance = 1f, Lead = 2f;

    /// <summary>From farther away too many arrows miss, and he walks nearer.</summary>
    public const float ShootingRange = 8f;
}
