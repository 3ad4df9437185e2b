using Settings.Game.Entity;

namespace Game;

/// <summary>One step of the day's rewards for time spent online.</summary>
public sealed class RewardInfo
{
    public OnlineTimeRewardDescriptor Descriptor = null!;

    /// <summary>With gold scaled to the player's chapter.</summary>
    public List<LootDescriptor> Loot = [];

    public bool Claimed;
    public bool CanClaim;

    /// <summary>Whether this is the next reward to wait for.</summary>
    public bool IsTarget;

    /// <summary>The minutes online after which the reward can be claimed.</summary>
    public int Time;

    public bool AllowIncreaseByAd;
    public int RewardBundleId;
}
