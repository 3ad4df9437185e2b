using Server.Storage;

namespace Server.Players;

/// <summary>What the game itself writes to a player. A letter names its terms, so the client shows it in the player's language.</summary>
static class Letters
{
    const int WelcomeGold = 100, WelcomeCrystals = 10;
    const int ThanksGold = 5000, ThanksCrystals = 100;

    public static void Welcome(this Player player)
    {
        player.Send("MailWelcome", Gift(WelcomeGold, WelcomeCrystals));
        player.AnnounceChapter(1);
    }

    /// <summary>After the last chapter the campaign's end, with everybody's thanks.</summary>
    public static void AnnounceChapter(this Player player, int chapter)
    {
        if (player.Settings.CampaignMissions.Exists(row => row.Chapter == chapter))
            player.Send($"NewsChapter{chapter}", gift: null);
        else
            player.Send("NewsEnd", Gift(ThanksGold, ThanksCrystals, new ResourceItemDto { ItemType = ResourceItemType.LegendaryKey, Count = 1 }));
    }

    static LootBagDto Gift(int gold, int crystals, params List<InventoryItemDto> items) => new() { Gold = gold, Crystals = crystals, Items = items, Avatars = [] };

    static void Send(this Player player, string term, LootBagDto? gift) => player.Work.SendMail(player.Id, new MailDto
    {
        Type = MailType.Information,
        TitleKey = $"{term}_Title",
        BodyKey = $"{term}_Text",
        Attachment = gift,
        ExpiredAt = player.Now + player.Settings.Constants.MailNewExpiration,
    });
}
