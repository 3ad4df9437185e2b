using Server.Players;
using Server.Storage;
using Shared.Protocol.Chat;

namespace Server.Features.Clans;

/// <summary>What members write and what happens in a clan, in one list. Only the newest lines are kept.</summary>
static class ClanChat
{
    public static ClanMessageListResponse Answer(Player player, ClanMessageListRequest request)
    {
        var messages = player.OwnClan().ReadChat(after: request.LastKnownTimestamp);
        var named = messages.Select(it => it.SenderId).Union(messages.OfType<ClanMemberOperationMessageDto>().Select(it => it.MemberId));
        return new() { Messages = messages, Profiles = player.Work.ReadProfilesWithClans(named) };
    }

    public static ClanMessageSendResponse Answer(Player player, ClanMessageSendRequest request)
    {
        var clan = player.OwnClan();
        var text = request.Message ?? "";
        if (string.IsNullOrWhiteSpace(text) || text.EnumerateRunes().Count() > player.Settings.Constants.ClanChatMessageLengthMax)
            throw new Refusal(ErrorCode.TextOutOfSize);
        if (text.Any(char.IsControl))
            throw new Refusal(ErrorCode.TextContainsInvalidCharacters);

        clan.Post(player.Id, new ClanChatMessageDto { Message = text });
        ClanLife.OnSaid(clan, player.Id, text);
        return new();
    }

    /// <summary>The oldest first.</summary>
    public static List<ClanMessageDto> ReadChat(this Clan clan, DateTime after = default) => clan.Work.Database.ReadAll(
        "SELECT content FROM clan_messages WHERE clan = $1 AND created > $2 ORDER BY created", row => row.Json<ClanMessageDto>(0), clan.Id, after);

    /// <summary>Each line is later than the one before, even if the clock was set back: a client asks for those after the last that it holds.</summary>
    public static void Post(this Clan clan, ObjectId sender, ClanMessageDto message)
    {
        var database = clan.Work.Database;
        var last = database.Read("SELECT max(created) FROM clan_messages WHERE clan = $1", clan.Id) as long? ?? 0;
        message.Id = ObjectId.New();
        message.SenderId = sender;
        message.Created = new DateTime(Math.Max(clan.Work.Now.Ticks, last + 1), DateTimeKind.Utc);
        database.Write("INSERT INTO clan_messages (clan, created, content) VALUES ($1, $2, $3)", clan.Id, message.Created, StoredJson.Write(message));

        const string trim = """
            DELETE FROM clan_messages
            WHERE clan = $1 AND created <= (SELECT created FROM clan_messages WHERE clan = $1 ORDER BY created DESC LIMIT 1 OFFSET $2)
            """;
        database.Write(trim, clan.Id, clan.Work.Settings.Constants.ClanChatMessageLimit);
        clan.Notify(NotifyFlags.ClanChatUpdated);
    }

    /// <summary>To be called when a request gives way to a new one: otherwise clients would show its line for ever.</summary>
    public static void DeleteEnergyLine(this UnitOfWork work, ObjectId request) =>
        work.Database.Write("DELETE FROM clan_messages WHERE content ->> '$.RequestId' = $1", request);
}
