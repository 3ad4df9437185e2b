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

    /// <summary>The next one to wait for.</summary>
    public bool IsTarget;

    /// <summary>The minutes online that it takes.</summary>
    public int Time;

    public bool AllowIncreaseByAd;
    public int RewardBundleId;
}
