using Game.Descriptions;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game;

/// <summary>The outcome of one session. It is kept on the device until the server has confirmed it.</summary>
public sealed class SessionResult : IEquatable<SessionResult>
{
    public ChapterMission ChapterMission { get; set; }
    public int LevelsCompleted { get; set; }

    /// <summary>How many abilities the hero got from level-ups.</summary>
    public int CharacterLevel { get; set; }

    public int Gold { get; set; }
    public int Crystal { get; set; }
    public int Experience { get; set; }
    public int CommonKey { get; set; }
    public int UncommonKey { get; set; }
    public int RareKey { get; set; }
    public int EpicKey { get; set; }
    public int LegendaryKey { get; set; }
    public int MythicKey { get; set; }
    public EquipmentData[] Equipment { get; set; } = [];
    public int AccountLevelBeforeDeposit { get; set; }
    public WeaponType UsedWeapon { get; set; }
    public bool DidPlayWithBuddy { get; set; }
    public bool DidCompleteChapter { get; set; }
    public BattleStatistics BattleStatistics { get; set; }

    /// <summary>The reward was given on the device, because the server could not be reached.</summary>
    public bool DidDepositReward { get; set; }

    /// <summary>The server won't take it. It is kept until the player knows.</summary>
    public bool WasRefused { get; set; }

    /// <summary>The account that fought; empty in results that an earlier version stored.</summary>
    public ObjectId AccountId { get; set; }

    public ObjectId BuddyId { get; set; }
    public int WheelGold { get; set; }
    public int WheelSpinCount { get; set; }
    public ObjectId BattleId { get; set; }

    public bool BelongsTo(ObjectId account) => AccountId == account || AccountId == ObjectId.Empty;

    /// <summary>Leaves out the rewards that the server has not granted: the player must read only what the account has got.</summary>
    public void LeaveOut(BattleCompleteResponse answer)
    {
        Experience -= answer.IgnoredXp;
        Gold -= answer.IgnoredGold;
        Crystal -= answer.IgnoredCrystal;
        var ignored = (answer.IgnoredItems ?? []).OfType<EquipmentItemDto>().Select(item => item.Id).ToHashSet();
        if (ignored.Count > 0)
            Equipment = [.. Equipment.Where(item => !ignored.Contains(item.ObjectId))];
    }

    /// <summary>The copy shares the equipment.</summary>
    public SessionResult Clone() => (SessionResult)MemberwiseClone();

    /// <summary><see cref="DidCompleteChapter"/> does not count, and the equipment must be the same array.</summary>
    public bool Equals(SessionResult? other) => other != null && Compared().Equals(other.Compared());

    public override bool Equals(object? other) => Equals(other as SessionResult);
    public override int GetHashCode() => Compared().GetHashCode();

    public override string ToString() =>
        $"Experience: {Experience}, Gold: {Gold}, CommonKey: {CommonKey}, UncommonKey: {UncommonKey}, RareKey: {RareKey}, EpicKey: {EpicKey}, " +
        $"LegendaryKey: {LegendaryKey}, MythicKey: {MythicKey}, Equipment: {(Equipment.Length > 0 ? string.Join<EquipmentData>(",", Equipment) : "0")}";

    object Compared() => (
        ChapterMission, LevelsCompleted, CharacterLevel, Gold, Crystal, Experience, CommonKey, UncommonKey, RareKey, EpicKey, LegendaryKey, MythicKey,
        Equipment, AccountLevelBeforeDeposit, UsedWeapon, DidPlayWithBuddy, BattleStatistics, DidDepositReward, BuddyId, WheelGold, WheelSpinCount, BattleId);
}
