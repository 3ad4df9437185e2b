using Server.Players;
using Server.Storage;
using Shared.Protocol.Lobby;

namespace Server.Features;

static class Mail
{
    public static MailListResponse Answer(Player player, MailListRequest request) => new() { Mails = player.Work.ReadMail(player.Id) };
}
