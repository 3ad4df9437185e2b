using Kalvo.Engine.Descriptions;
using Newtonsoft.Json;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;
using static Game.Social.UserClanController;

namespace Game.Social;

/// <summary>A member of the clan as a companion.</summary>
public sealed class BuddyInfo
{
    public string Name { get; init; } = "";
    public int Power { get; init; }
    public ObjectId Id { get; init; }
    public Buddy Buddy { get; init; }

    /// <summary>None until the server has told of this member, who can't be taken along before that.</summary>
    public AssistState? AssistState { get; set; }

    public int Level { get; init; }
    public ClanMemberType MemberType { get; init; }
    public AvatarDto? AvatarDto { get; init; }

    [JsonIgnore] public TimeSpan ExpireTimeLeft => AssistState?.ExpireTimeLeft ?? TimeSpan.Zero;
    [JsonIgnore] public bool IsAvailable => AssistState is { IsAvailable: true };
}

public sealed class ClanBuddyModel : JsonPersistence<List<BuddyInfo>>
{
    public override string PersistenceName => nameof(ClanBuddyModel);
}
