using Game.Net;
using Newtonsoft.Json;
using Platform;
using Shared.Protocol.Clans;
using Shared.Types;
using Shared.Types.Dtos;

namespace Game.Social;

// Which members can come along to a battle.
public sealed partial class UserClanController
{
    Signal<AssistState[]> onAssistStatesUpdate = null!;
    AssistState[]? assistStates;

    /// <summary>None before the first answer.</summary>
    public IReadOnlyCollection<AssistState>? AssistStates => assistStates;

    public ISignalSubsribe<AssistState[]> OnAssistStatesUpdate => onAssistStatesUpdate;

    public IAsyncResponse<ClanAssistStateResponse> UpdateAssistState() =>
        rpcController.RequestState(new ClanAssistStateRequest(), RetryAssistState).OnSuccess(answer =>
        {
            assistStates = [.. answer.BattleAssists.Select(assist => new AssistState { Id = assist.CharacterId, ExpireTime = Clock.Utc + assist.Expiration })];
            onAssistStatesUpdate.Fire(assistStates);
        });

    /// <summary>The member rests from now on, without waiting for the server to say so.</summary>
    public void TriggerUsedAssist(ObjectId memberId) => FindAssistState(memberId)?.ExpireTime = Clock.Utc + settings.Constants.ClanMemberBattleAssistExpiration;

    public void TriggerUsedAssist(ClanMemberDto member) => TriggerUsedAssist(member.Profile.CharacterId);

    /// <summary>The members who are rested and of about the player's power; the player is among them.</summary>
    public IEnumerable<ClanMemberDto> GetAvailableMembers() =>
        (MyClanInfo?.Members ?? []).Where(member => FindAssistState(member.Profile.CharacterId) is { IsAvailable: true } && IsWithinAssistRange(member.Power));

    public bool IsWithinAssistRange(int power) =>
        MyMemberData is { } me && Math.Abs(power - me.Power) <= settings.Constants.ClanMemberBattleAssistPowerThreshold;

    void RetryAssistState()
    {
        if (InClan)
            UpdateAssistState();
    }

    AssistState? FindAssistState(ObjectId memberId) => assistStates?.FirstOrDefault(state => state.Id == memberId);

    public sealed class AssistState
    {
        public ObjectId Id { get; init; }

        /// <summary>When the member can assist again, by the device's clock.</summary>
        public DateTime ExpireTime { get; set; }

        [JsonIgnore] public TimeSpan ExpireTimeLeft => IsAvailable ? TimeSpan.Zero : ExpireTime - Clock.Utc;
        [JsonIgnore] public bool IsAvailable => Clock.Utc >= ExpireTime;
    }
}
