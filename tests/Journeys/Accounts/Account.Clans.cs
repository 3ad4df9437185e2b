using Server.Features.Clans;
using Shared.Protocol.Chat;
using Shared.Protocol.Clans;
using Shared.Types;

namespace Journeys;

public sealed partial class Account
{
    /// <summary>
    /// For a month now a member of "Green Sprouts", a clan of made-up beginners; all accounts that are prepared so meet there. A new leader makes the
    /// old one an elder. With <c>Server.Switch("Life", new { Pace = 0 })</c> before it, the others keep still.
    /// </summary>
    public Account InClan(ClanMemberType rank = ClanMemberType.Warrior) => Then(player =>
    {
        var clan = player.Work.AllClans().Find(it => it.State.IsMadeUp) ?? MadeUpClans.Create(player.Work, player.State.Language, MadeUpClans.WeakestPower);
        if (rank == ClanMemberType.Leader)
            clan.UpdateMember(clan.Members.Single(it => it.Rank == rank) with { Rank = ClanMemberType.Elder });
        clan.Admit(player.Id, rank);
        clan.UpdateMember(clan.Member(player.Id) with { Joined = player.Now.AddDays(-30) });
    });

    /// <summary>The leader and only member of a clan that was founded just now.</summary>
    public Account Founded(string name, ClanAccessType access = ClanAccessType.Public) =>
        Then(player => player.Found(new ClanState { Name = name, Access = access, Created = player.Now }));

    /// <summary>Writes into the chat of the account's clan.</summary>
    public Account Says(params string[] lines) => Then(player =>
    {
        foreach (var line in lines)
            ClanChat.Answer(player, new ClanMessageSendRequest { Message = line });
    });

    public Account AsksForEnergy() => Then(player => ClanEnergy.Answer(player, new ClanEnergyNeedRequest()));

    public Account GivesEnergy(ObjectId to) => Then(player => ClanEnergy.Answer(player, new ClanEnergyDonateRequest { RequestorId = to }));

    public Account Joins(ObjectId clan) => Then(player => Applications.Answer(player, new ClanJoinRequest { ClanId = clan }));

    public Account LeavesClan() => Then(player => Membership.Answer(player, new ClanLeaveRequest()));

    public Account TurnsAway(ObjectId applicant) => Then(player => Applications.Answer(player, new ClanJoinRejectRequest { CharacterId = applicant }));

    public Account Promotes(ObjectId member) => Then(player => Membership.Answer(player, new ClanMemberPromoteRequest { CharacterId = member }));

    public Account Demotes(ObjectId member) => Then(player => Membership.Answer(player, new ClanMemberDemoteRequest { CharacterId = member }));

    public Account Kicks(ObjectId member) => Then(player => Membership.Answer(player, new ClanMemberKickRequest { CharacterId = member }));
}
