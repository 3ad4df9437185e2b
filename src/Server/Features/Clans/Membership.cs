using Server.Features.Competitions;
using Server.Players;
using Server.Storage;
using Shared.Protocol.Clans;

namespace Server.Features.Clans;

/// <summary>Coming, going and ranks. After every change here a clan has exactly one leader, or is dissolved.</summary>
static class Membership
{
    const NotifyFlags ClanNews = NotifyFlags.ClanStateUpdated | NotifyFlags.ClanJoinsUpdated | NotifyFlags.ClanChatUpdated | NotifyFlags.ClanEnergyNeed;

    public static ClanLeaveResponse Answer(Player player, ClanLeaveRequest request)
    {
        player.OwnClan().Remove(player.Id, player.Id, new ClanLeaveMessageDto());
        return new();
    }

    /// <summary>Promoting an elder hands over the lead.</summary>
    public static ClanMemberPromoteResponse Answer(Player player, ClanMemberPromoteRequest request)
    {
        var clan = player.OwnClan();
        var member = clan.Subordinate(player.Id, request.CharacterId);
        if (member.Rank == ClanMemberType.Elder)
            clan.UpdateMember(clan.Member(player.Id) with { Rank = ClanMemberType.Elder });
        clan.SetRank(player.Id, member, member.Rank + 1);
        return new() { Clan = clan.ToDto() };
    }

    public static ClanMemberDemoteResponse Answer(Player player, ClanMemberDemoteRequest request)
    {
        var clan = player.OwnClan();
        var member = clan.Subordinate(player.Id, request.CharacterId);
        if (member.Rank == ClanMemberType.Warrior)
            throw new Refusal(ErrorCode.ClanActionDenied);

        clan.SetRank(player.Id, member, member.Rank - 1);
        return new() { Clan = clan.ToDto() };
    }

    public static ClanMemberKickResponse Answer(Player player, ClanMemberKickRequest request)
    {
        var clan = player.OwnClan();
        var member = clan.Subordinate(player.Id, request.CharacterId);
        if (member.Rank != ClanMemberType.Warrior)
            throw new Refusal(ErrorCode.ClanActionDenied);

        clan.Kick(player.Id, member.Id);
        return new() { Clan = clan.ToDto() };
    }

    /// <summary>Makes a member of a character without a clan; the caller writes the chat's line.</summary>
    public static void Admit(this Clan clan, ObjectId character, ClanMemberType rank = ClanMemberType.Warrior)
    {
        if (clan.IsFull)
            throw new Refusal(ErrorCode.ClanNoFreeSpace);

        clan.Work.WithdrawApplications(character);
        clan.AddMember(character, rank, clan.Work.Now);

        // A removal that the client has not heard of yet would make it forget the new clan.
        clan.Work.ClearFlags(character, NotifyFlags.ClanMemberKicked);
        clan.Notify(NotifyFlags.ClanStateUpdated);
        ClanLife.OnJoined(clan, character);
    }

    /// <param name="by">The member itself when the server acts on its own.</param>
    public static void SetRank(this Clan clan, ObjectId by, ClanMember member, ClanMemberType rank)
    {
        var isAutomatic = by == member.Id;
        clan.UpdateMember(member with { Rank = rank });
        clan.Post(by, rank > member.Rank
            ? new ClanPromoteMessageDto { MemberId = member.Id, MemberType = rank, AutoPromote = isAutomatic }
            : new ClanDemoteMessageDto { MemberId = member.Id, MemberType = rank, AutoDemote = isAutomatic });
        clan.Notify(NotifyFlags.ClanStateUpdated);
    }

    /// <param name="by">The member itself when the server acts on its own.</param>
    public static void Kick(this Clan clan, ObjectId by, ObjectId character)
    {
        clan.Remove(by, character, new ClanKickMessageDto { MemberId = character, AutoKick = by == character });
        clan.Work.Notify(character, NotifyFlags.ClanMemberKicked);
    }

    /// <summary>A real player takes the lead, since made-up ones promote nobody; among several the highest rank, then the highest power.</summary>
    public static void ChooseLeader(this Clan clan, ObjectId except)
    {
        var heir = clan.Members.Where(member => member.Id != except)
            .MaxBy(member => (!member.IsMadeUp, member.Rank, clan.Work.FindProfile(member.Id)?.Power ?? 0))!;
        clan.SetRank(heir.Id, heir, ClanMemberType.Leader);
    }

    static void Remove(this Clan clan, ObjectId by, ObjectId character, ClanMessageDto line)
    {
        var rank = clan.Member(character).Rank;
        clan.PayOut(character);
        clan.RemoveMember(character);

        // Each of these flags would make the client ask for something of a clan that the player is no longer in.
        clan.Work.ClearFlags(character, ClanNews);
        if (clan.Members.Count == 0)
        {
            clan.Dissolve();
            return;
        }

        clan.Post(by, line);
        if (rank == ClanMemberType.Leader)
            clan.ChooseLeader(except: character);
        clan.Notify(NotifyFlags.ClanStateUpdated);
    }

    static ClanMember Subordinate(this Clan clan, ObjectId officer, ObjectId character)
    {
        var member = clan.Member(character);
        return member.Rank < clan.Member(officer).Rank ? member : throw new Refusal(ErrorCode.ClanActionDenied);
    }
}
