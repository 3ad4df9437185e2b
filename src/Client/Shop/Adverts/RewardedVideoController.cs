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

/// <summary>Whether the player can be offered a reward for a video. There are no providers, so no video is ever ready.</summary>
public sealed class RewardedVideoController : Controller
{
    public bool HaveCachedRewardedVideo => false;

    public bool IsRewardedVideoCached(RewardedVideoPlacement placement) => false;

    public bool AdIsAvailable(AdAction action) => false;
}
