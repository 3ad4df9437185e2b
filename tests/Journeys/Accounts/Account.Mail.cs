using Server.Storage;

namespace Journeys;

public sealed partial class Account
{
    /// <summary>A mail that is sent now and lasts for a day.</summary>
    public Account Mail(MailDto mail) => Then(player =>
    {
        mail.ExpiredAt = player.Now.AddDays(1);
        player.Work.SendMail(player.Id, mail);
    });
}
