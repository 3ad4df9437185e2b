using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <summary>What the screens of a battle read about it.</summary>
public sealed class WorldState
{
    /// <summary>How often the hero holds each ability.</summary>
    public Dictionary<PlayerPassiveAbility, int> PlayerPassiveAbility { get; } = [];

    public bool Has(PlayerPassiveAbility ability) => PlayerPassiveAbility.GetValueOrDefault(ability) > 0;

    // The last few hits, for developers.
    public int[] DamageTakenBuffer { get; set; } = [];
    public int[] DamageDoneBuffer { get; set; } = [];
    public int DamageBufferChangedFrame { get; set; }
}
