using Shared.Types.Enums;

namespace Game.Shop;

/// <summary>Where a video is shown; the name is the id that the providers know.</summary>
public enum RewardedVideoPlacement
{
    FortuneWheel = 0,
    ReceiveEnergy = 1,
    OpenChest = 2,
    BattleResurrection = 3,
    RerolSkills = 4,
    UpgradeEquipment = 5,
    RerolTalants = 6,
    FortuneWheelBonus = 7,
    ReceiveGold = 8,
    ReceiveCrystal = 9,
    DoubleTimeReward = 10,
    LevelUpChest = 11,
}

/// <summary>The adverts that have a cooldown on the device, each with its timer and its placement. Any other value throws.</summary>
public static class AdActionEx
{
    static readonly (AdAction Action, TimerKind Timer, RewardedVideoPlacement Placement)[] table =
    [
        (AdAction.GetEnergy, TimerKind.VideoForEnergy, RewardedVideoPlacement.ReceiveEnergy),
        (AdAction.GetCrystals, TimerKind.VideoForCrystal, RewardedVideoPlacement.ReceiveCrystal),
        (AdAction.GetGold, TimerKind.VideoForGold, RewardedVideoPlacement.ReceiveGold),
        (AdAction.UpgradeEquipmentItem, TimerKind.UpgradeEquipmentByAd, RewardedVideoPlacement.UpgradeEquipment),
        (AdAction.OpenChest, TimerKind.ChestAd, RewardedVideoPlacement.OpenChest),
    ];

    public static AdAction[] WithCooldown { get; } = [.. table.Select(row => row.Action)];

    public static TimerKind ToTimerKind(this AdAction action) => table[IndexOf(action)].Timer;

    public static RewardedVideoPlacement ToRewardedVideoPlacement(this AdAction action) => table[IndexOf(action)].Placement;

    public static bool IsAdCooldown(this TimerKind kind) => Array.Exists(table, row => row.Timer == kind);

    public static AdAction ToAdActionType(this TimerKind timerInfoTimerKind) => timerInfoTimerKind.IsAdCooldown()
        ? Array.Find(table, row => row.Timer == timerInfoTimerKind).Action
        : throw new ArgumentOutOfRangeException(nameof(timerInfoTimerKind));

    static int IndexOf(AdAction action) =>
        Array.IndexOf(WithCooldown, action) is >= 0 and var index ? index : throw new ArgumentOutOfRangeException(nameof(action));
}
