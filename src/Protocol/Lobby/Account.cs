using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Shared.Protocol.Lobby;

/// <summary>The whole state of the player's character.</summary>
[HttpCall(HttpService.Lobby, "/character/profile")]
public class ProfileRequest : IRequest<ProfileResponse>;

public class ProfileResponse
{
    public CharacterDto Character { get; set; }
}

[HttpCall(HttpService.Lobby, "/character/profile/cached")]
public class CachedProfileRequest : IRequest<CachedProfileResponse>;

public class CachedProfileResponse
{
    public ProfileDto Profile { get; set; }
}

[HttpCall(HttpService.Lobby, "/character/statistics")]
public class StatisticsRequest : IRequest<StatisticsResponse>;

public class StatisticsResponse
{
    public StatisticsDto Statistics { get; set; }
}

[HttpCall(HttpService.Lobby, "/diagnostics/time")]
public class TimeRequest : IRequest<TimeResponse>;

public class TimeResponse
{
    public DateTime Time { get; set; }
}

[HttpCall(HttpService.Lobby, "/diagnostics/ping")]
public class PingRequest : IRequest<PingResponse>;

public class PingResponse;

[HttpCall(HttpService.Lobby, "/character/rename")]
public class RenameRequest : IRequest<RenameResponse>
{
    public string Name { get; set; }
}

public class RenameResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/character/language/set")]
public class LanguageSetRequest : IRequest<LanguageSetResponse>
{
    public Language Language { get; set; }
}

public class LanguageSetResponse;

[HttpCall(HttpService.Lobby, "/character/avatar/get")]
public class AvatarGetRequest : IRequest<AvatarGetResponse>;

public class AvatarGetResponse
{
    public AvatarDto Avatar { get; set; }
}

[HttpCall(HttpService.Lobby, "/character/avatar/set")]
public class AvatarSetRequest : IRequest<AvatarSetResponse>
{
    public AvatarType AvatarType { get; set; }
}

public class AvatarSetResponse
{
    public AvatarDto Avatar { get; set; }
}

[HttpCall(HttpService.Lobby, "/settings/push")]
public class SetPushNotificationSettingsRequest : IRequest<SetPushNotificationSettingsResponse>
{
    /// <summary>Replaces the stored list; an empty one switches all on.</summary>
    public List<PushNotificationSettingType> DisabledPushSettings { get; set; }
}

public class SetPushNotificationSettingsResponse;

[HttpCall(HttpService.Lobby, "/googleplaytogether/rating")]
public class CharactersRatingRequest : IRequest<CharactersRatingResponse>
{
    public bool IsGlobalRating { get; set; }
    public int PageNumber { get; set; }
}

public class CharactersRatingResponse
{
    public List<CutCharacterInfoDto> CharacterInfos { get; set; }
    public List<ClanInfoDto> ClanInfos { get; set; }
}

[HttpCall(HttpService.Lobby, "/googleplaytogether/friends/list")]
public class FriendsListRequest : IRequest<FriendsListResponse>
{
    public List<string> FriendsIds { get; set; }
}

public class FriendsListResponse
{
    public List<CutCharacterInfoDto> FriendInfos { get; set; }
    public List<ClanInfoDto> ClanInfos { get; set; }
}
