using Game.Net;
using Platform;
using Settings.Game;
using Shared.Types;
using Shared.Types.Dtos;
using static Game.Social.UserClanController;

namespace Game.Social;

/// <summary>The clan's members as companions for a battle. They are stored, so that the list is there before the server's first answer.</summary>
public sealed class ClanBuddyController : Controller
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanBuddyModel model = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly ClanMemberDtoToBuddyConverter converter = null!;

    Signal onBuddiesChanged = null!;
    List<BuddyInfo> buddies = [];

    /// <summary>In the clan's order, with the player. A change of the members replaces the list.</summary>
    public IReadOnlyList<BuddyInfo> Buddies => buddies;

    public ISignalSubsribe OnBuddiesChanged => onBuddiesChanged;

    /// <summary>A stored buddy has a state of its own, so the clan controller's is marked as well.</summary>
    public void TriggerUsedAssist(ObjectId memberId)
    {
        if (Find(memberId)?.AssistState is { } state)
        {
            state.ExpireTime = Clock.Utc + settings.Constants.ClanMemberBattleAssistExpiration;
            model.Value = buddies;
        }

        clans.TriggerUsedAssist(memberId);
    }

    public void TriggerUsedAssist(BuddyInfo buddy) => TriggerUsedAssist(buddy.Id);

    protected override void OnPreinitialize()
    {
        onBuddiesChanged = new(Lifetime);
        clans.OnMemberListUpdate.Subscribe(Lifetime, Rebuild);
        clans.OnAssistStatesUpdate.Subscribe(Lifetime, Attach);
    }

    protected override void OnInitialize() => buddies = model.Value ?? [];

    BuddyInfo? Find(ObjectId memberId) => buddies.Find(buddy => buddy.Id == memberId);

    void Rebuild(List<ClanMemberDto>? members)
    {
        buddies = (members ?? []).ConvertAll(member => new BuddyInfo
        {
            Id = member.Profile.CharacterId,
            Name = member.Profile.Name,
            Power = member.Profile.Power,
            Level = member.Profile.Level,
            AvatarDto = member.Profile.Avatar,
            MemberType = member.MemberType,
            Buddy = converter.Convert(member),
            AssistState = Find(member.Profile.CharacterId)?.AssistState,
        });
        model.Value = buddies;
        onBuddiesChanged.Fire();
    }

    void Attach(AssistState[] states)
    {
        foreach (var state in states)
            Find(state.Id)?.AssistState = state;
        model.Value = buddies;
    }
}
