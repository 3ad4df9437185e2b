using Server.Storage;

namespace Server.Players;

/// <summary>What the game itself writes to a player. A letter names its terms, so the client shows it in the player's language.</summary>
static class Letters
{
    const int WelcomeGold = 100, WelcomeCrystals = 10;

    public static void Welcome(this Player player)
    {
        player.Send("MailWelcome", new LootBagDto { Gold = WelcomeGold, Crystals = WelcomeCrystals, Items = [], Avatars = [] });
        player.AnnounceChapter(1);
    }

    public static void AnnounceChapter(this Player player, int chapter)
    {
        if (player.Settings.CampaignMissions.Exists(row => row.Chapter == chapter)) player.Send($"NewsChapter{chapter}", gift: null);
    }

    static void Send(this Player player, string term, LootBagDto? gift) => player.Work.SendMail(player.Id, new MailDto
    {
        Type = MailType.Information,
        TitleKey = $"{term}_Title",
        BodyKey = $"{term}_Text",
        Attachment = gift,
        ExpiredAt = player.Now + player.Settings.Constants.MailNewExpiration,
    });
}
