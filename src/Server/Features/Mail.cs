using Server.Players;
using Server.Storage;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>A mail that was read expires sooner than a new one, unless it still holds a gift.</summary>
static class Mail
{
    public static MailListResponse Answer(Player player, MailListRequest request) => new() { Mails = player.Work.ReadMail(player.Id) };

    /// <summary>One mail of several may have expired while it was shown; the others are read all the same.</summary>
    public static MailReadResponse Answer(Player player, MailReadRequest request)
    {
        var ids = (request.MailIds ?? []).ToHashSet();
        var mails = player.Work.ReadMail(player.Id).FindAll(mail => ids.Contains(mail.Id));
        if (mails is [] && ids.Count > 0)
            throw new Refusal(ErrorCode.MailNotFound);

        foreach (var mail in mails.Where(mail => !mail.Read))
            MarkRead(player, mail);
        return new();
    }

    public static MailClaimResponse Answer(Player player, MailClaimRequest request)
    {
        var mail = player.Work.ReadMail(player.Id).Find(it => it.Id == request.MailId) ?? throw new Refusal(ErrorCode.MailNotFound);
        if (mail.Claimed)
            throw new Refusal(ErrorCode.MailAlreadyClaimed);

        if (mail.Attachment is { } bag)
            player.Give(bag);
        mail.Claimed = true;
        MarkRead(player, mail);
        return new();
    }

    static void MarkRead(Player player, MailDto mail)
    {
        mail.Read = true;
        var end = player.Now + player.Settings.Constants.MailReadExpiration;
        if ((mail.Claimed || mail.Attachment is null) && end < mail.ExpiredAt)
            mail.ExpiredAt = end;
        player.Work.UpdateMail(mail);
    }
}
