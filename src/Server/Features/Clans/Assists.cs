using Server.Players;
using Shared.Protocol.Clans;
using Shared.Protocol.Lobby;

namespace Server.Features.Clans;

/// <summary>Battles beside the hero of another member, who then rests for a while.</summary>
static class Assists
{
    public static ClanAssistStateResponse Answer(Player player, ClanAssistStateRequest request) => new()
    {
        BattleAssists =
        [
            .. player.OwnClan().Members.Select(member => new BattleAssistDto
            {
                CharacterId = member.Id,
                Available = member.BusyUntil <= player.Now,
                Expiration = member.BusyUntil <= player.Now ? TimeSpan.Zero : member.BusyUntil - player.Now,
            }),
        ],
    };

    public static BattleWithSnapshotBeginResponse Answer(Player player, BattleWithSnapshotBeginRequest request)
    {
        var constants = player.Settings.Constants;
        var clan = player.OwnClan();
        var buddy = clan.Member(request.MemberId);
        if (buddy.Id == player.Id || buddy.BusyUntil > player.Now)
            throw new Refusal(ErrorCode.ClanMemberNotAvailableForBattle);
        if (Math.Abs(player.Work.FindProfile(buddy.Id)!.Power - player.Character.Power) > constants.ClanMemberBattleAssistPowerThreshold)
            throw new Refusal(ErrorCode.BattleWithSnapshotPowerMismatch);

        var battle = Battles.Begin(player, request, constants.EnergyForBattleWithSnapshot, withBuddy: true);
        clan.UpdateMember(buddy with { BusyUntil = player.Now + constants.ClanMemberBattleAssistExpiration });
        clan.Notify(NotifyFlags.ClanStateUpdated);
        return new() { BattleId = battle.Id };
    }

    public static BattleWithSnapshotCompleteResponse Answer(Player player, BattleWithSnapshotCompleteRequest request) =>
        Battles.Complete<BattleWithSnapshotCompleteResponse>(player, request);
}
