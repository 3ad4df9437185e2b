namespace Shared.Types.Enums;

/// <summary>What changed on the server since the client last asked. Bits without a name are carried along.</summary>
[Flags]
public enum NotifyFlags : long
{
    None = 0,
    ClanStateUpdated = 1,
    ClanJoinsUpdated = 2,
    ClanChatUpdated = 4,
    ClanMemberKicked = 8,
    ClanMemberDemoted = 16,
    ClanMemberPromoted = 32,
    ClanAutoPush = 64,
    ClanEnergyNeed = 128,
    EnergyUpdated = 256,
    Reserved = 512,
    NewMail = 1024,
    NewTriggerOffer = 2048,
    QuestsUpdated = 4096,
    Banned = 8192,
    Unbanned = 16384,
    CvcCreate = 1048576,
    CvcDelete = 2097152,
    CvcUpdate = 4194304,
    CvcAnalytics = 8388608,
    CvcMilestonePassed = 16777216,
    PvpCreate = 33554432,
    PvpDelete = 67108864,
    PvpUpdate = 134217728,
    PvpAnalytics = 268435456,
    PvpMilestonePassed = 536870912,
    LadderCreate = 1073741824,
    LadderDelete = 2147483648,
    LadderUpdate = 4294967296,
    LadderAnalytics = 8589934592,
    LadderMilestonePassed = 17179869184,
    ReservedLast = -9223372036854775808,
}
