/*
 * Defines the fixed numbers for platforms, languages, avatars, notifications and mails. The values
 * are written out, so a member inserted in the middle does not shift the rest; keep that when
 * adding one. Where an enum has a member 0, a field that was not set reads as that member. Several
 * enums are grouped in blocks by competition, with gaps between them.
 */
namespace Shared.Types.Enums;

public enum Platform
{
    Android = 0, Ios = 1,
}

/// <summary>What the server thinks of the client's version.</summary>
public enum UpdateRequirement
{
    /// <summary>
    /// Ordered from mild to strict, so two values can be compared by size.
    /// </summary>
    Ok = 0, UpdateRecommended = 1, UpdateRequired = 2,
}

public enum Language
{
    /// <summary>
    /// Also what an unset field gives, so a missing language is not mistaken for English.
    /// </summary>
    Unknown = 0,
    English = 1,
    Russian = 2,
    German = 3,
    Spanish = 4,
    French = 5,
    Italian = 6,
    Japanese = 7,
    Korean = 8,
    PortugueseBrazil = 9,
    Turkish = 10,
    ChineseTaiwan = 11,
    ChineseSimplified = 12,
    Thai = 13,
    Malay = 14,
    Norwegian = 15,
    Vietnamese = 16,
    Swedish = 17,
    Dutch = 18,
    Danish = 19,
    Polish = 20,
    Indonesian = 21,
    Filipino = 22,
    Arabic = 23,
    SpanishMexico = 24,
    Ukrainian = 25,
}

/// <summary>The names go to analytics.</summary>
public enum AvatarType
{
    /// <summary>
    /// Being 0, it is what an unset AvatarType reads as, although it is not the default archer,
    /// which is 50.
    /// </summary>
    AvatarFacebook = 0,
    AvatarArcherDefault = 50,
    AvatarArcher1 = 51,
    AvatarArcher2 = 52,
    AvatarArcherGreen1 = 53,
    AvatarArcherGreen2 = 54,
    AvatarArcherGreen3 = 55,
    AvatarArcherRed1 = 56,
    AvatarArcherRed2 = 57,
    AvatarArcherPurple1 = 58,
    AvatarArcherPurple2 = 59,
    AvatarDragon1 = 60,
    AvatarDragon2 = 61,
    AvatarGenie1 = 62,
    AvatarShaman1 = 63,
    AvatarCyclop1 = 64,
    AvatarOrk1 = 65,
    AvatarOrk2 = 66,
    AvatarArcherFemale1 = 67,
    AvatarArcherFemale2 = 68,
    AvatarArcherFemale3 = 69,
    AvatarVikingFemale1 = 70,
    AvatarVikingFemale2 = 71,
    AvatarVikingFemale3 = 72,
    AvatarVikingFemale4 = 73,
    AvatarSpirit1 = 74,
    AvatarWarlock1 = 75,
    AvatarWarlock2 = 76,
    AvatarWolf1 = 77,
}

/// <summary>Interface features that a test group can have or lack.</summary>
public enum AbTestOptionalUi
{
    Type1 = 0, Type2 = 1, HideBattleAds = 2, Chapter1_Library = 3, HasReviveAdTimer = 4,
}

/// <summary>Kinds of push notifications that the player can switch off.</summary>
public enum PushNotificationSettingType
{
    /// <summary>
    /// The kinds listed in SettingsDto are the disabled ones, so a kind that is absent there is on.
    /// </summary>
    Night = 0,
    Service = 1,
    Chest = 2,
    Store = 3,
    Energy = 4,
    Calendar = 5,
    Clan = 6,
    Competition = 7,
}

/// <summary>Numbers above 99 come from the server; those up to 99 are the client's own notifications.</summary>
public enum PushNotificationType
{
    /// <summary>
    /// Blocks of numbers: general ones from 100, Cvc from 150, Pvp from 200 and Ladder from 250. A
    /// new member belongs in its block and above 99, or it would fall among the client's own.
    /// </summary>
    Service = 100,
    Update = 101,
    ReturnCharacter = 102,
    CvcAnnouncement = 150,
    CvcQualificationStart = 151,
    CvcStage1Start = 152,
    CvcStage2Start = 153,
    CvcStage3Start = 154,
    CvcMilestoneRewardAvailable = 155,
    CvcFinalRewardAvailable = 156,
    CvcClanLoses = 157,
    PvpAnnouncement = 200,
    PvpStage1Start = 201,
    PvpStage2Start = 202,
    PvpStage3Start = 203,
    PvpMilestoneRewardAvailable = 204,
    PvpFinalRewardAvailable = 205,
    PvpCharacterLoses = 206,
    LadderAnnouncement = 250,
    LadderStageStart = 251,
    LadderMilestoneRewardAvailable = 252,
    LadderFinalRewardAvailable = 253,
    LadderCharacterLoses = 254,
}

public enum MailType
{
    /// <summary>
    /// The hundreds give the competition: 100 for Cvc, 200 for Pvp, 300 for Ladder. The numbers do
    /// not match PushNotificationType, where 200 is PvpAnnouncement and here PvpTournamentFinished,
    /// so do not cast between them.
    /// </summary>
    Information = 0,
    OrvellLinkReward = 1,
    CvcTournamentFinished = 100,
    CvcTournamentReward = 101,
    CvcStageReward = 102,
    PvpTournamentFinished = 200,
    PvpTournamentReward = 201,
    PvpStageReward = 202,
    LadderTournamentFinished = 300,
    LadderTournamentReward = 301,
    LadderStageReward = 302,
}

/// <summary>What a mail's text may mention.</summary>
public enum MailParam
{
    /// <summary>
    /// Follows the hundreds of MailType, so 200 and 201 go with the Pvp mails.
    /// </summary>
    CvcPlace = 100, CvcStage = 101, PvpPlace = 200, PvpStage = 201, LadderPlace = 300, LadderStage = 301,
}
