using Server.Players;
using Server.Storage;
using Shared.Protocol.Clans;

namespace Server.Features.Clans;

/// <summary>
/// Asking the clan for energy, and giving it. A character has one request, which stays until the next takes its place. A full one stays, too,
/// since clients drop its chat line when they see that it is full. One also stays when its character changes clans, so that this shortens no wait.
/// </summary>
static class ClanEnergy
{
    public static ClanEnergyStateResponse Answer(Player player, ClanEnergyStateRequest request) => new() { EnergyNeeds = player.OwnClan().EnergyNeeds() };

    public static ClanEnergyNeedResponse Answer(Player player, ClanEnergyNeedRequest request)
    {
        var clan = player.OwnClan();
        var constants = player.Settings.Constants;
        if (player.Now < clan.Member(player.Id).Joined + constants.ClanEnergyRequestDelay)
            throw new Refusal(ErrorCode.ClanEnergyNeedDenied);

        if (clan.FindNeed(player.Id) is { } last)
        {
            if (player.Now < last.Created + constants.ClanEnergyRequestRetry)
                throw new Refusal(last.Donated < constants.ClanEnergyRequestNeedValue ? ErrorCode.ClanEnergyNeedExists : ErrorCode.ClanEnergyNeedDenied);

            player.Work.DeleteEnergyLine(last.RequestId);
        }

        var need = new EnergyNeedDto { RequestId = ObjectId.New(), CharacterId = player.Id, Created = player.Now, DonatorIds = [] };
        clan.Store(need);
        clan.Post(player.Id, new ClanEnergyNeedMessageDto { RequestId = need.RequestId });
        ClanLife.OnEnergyAsked(clan, player.Id);
        return new();
    }

    public static ClanEnergyDonateResponse Answer(Player player, ClanEnergyDonateRequest request)
    {
        var clan = player.OwnClan();
        var constants = player.Settings.Constants;
        var receiver = player.Work.FindPlayer(clan.Member(request.RequestorId).Id)!;
        if (clan.FindNeed(receiver.Id) is not { } need || need.Donated >= constants.ClanEnergyRequestNeedValue)
            throw new Refusal(ErrorCode.ClanEnergyNeedNotFound);
        if (receiver == player || need.DonatorIds.Contains(player.Id))
            throw new Refusal(ErrorCode.ClanEnergyNeedDenied);

        // Clients compare the sum with the need for equality.
        var gift = Math.Min(constants.ClanEnergyRequestDonateValue, constants.ClanEnergyRequestNeedValue - need.Donated);
        player.Inventory.TakeEnergy(gift);
        receiver.Inventory.AddEnergy(gift);
        receiver.Notify(NotifyFlags.EnergyUpdated);
        need.Donated += gift;
        need.DonatorIds.Add(player.Id);
        clan.Store(need);
        ClanLife.OnEnergyGiven(clan, player.Id, receiver.Id);
        return new();
    }

    public static EnergyNeedDto? FindNeed(this Clan clan, ObjectId member) => clan.EnergyNeeds().Find(need => need.CharacterId == member);

    static List<EnergyNeedDto> EnergyNeeds(this Clan clan) => clan.Work.Database.ReadAll(
        "SELECT content FROM clan_members JOIN energy_needs USING (character) WHERE clan = $1", row => row.Json<EnergyNeedDto>(0), clan.Id);

    static void Store(this Clan clan, EnergyNeedDto need)
    {
        clan.Work.Database.Write("INSERT OR REPLACE INTO energy_needs (character, content) VALUES ($1, $2)", need.CharacterId, StoredJson.Write(need));
        clan.Notify(NotifyFlags.ClanEnergyNeed);
    }
}
