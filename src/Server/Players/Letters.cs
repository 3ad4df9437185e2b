using Server.Storage;
using Settings.Game;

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

    public static void AnnounceChapter(this Player player, int chapter)
    {
        if (chapter <= player.Settings.GetLastCampaignChapter())
            player.Send($"NewsChapter{chapter}", gift: null);
        else
            player.AnnounceCampaignEnd();
    }

    /// <summary>
    /// Thanks for finishing the campaign, and again for finishing the chapters that an update has added. Players who finished before this letter existed get
    /// it at the next sign-in.
    /// </summary>
    public static void AnnounceCampaignEnd(this Player player)
    {
        var last = player.Settings.GetLastCampaignChapter();
        if (player.State.ThankedForChapter >= last || !player.HasFinishedCampaign())
            return;

        player.State.ThankedForChapter = last;
        player.Send("NewsEnd", Gift(ThanksGold, ThanksCrystals, new ResourceItemDto { ItemType = ResourceItemType.LegendaryKey, Count = 1 }));
    }

    public static void SendQuestRewards(this Player player, LootBagDto rewards) => player.Send("MailQuests", rewards);

    static LootBagDto Gift(int gold, int crystals, params List<InventoryItemDto> items) =>
        new() { Gold = gold, Crystals = crystals, Items = items, Avatars = [] };

    static void Send(this Player player, string term, LootBagDto? gift) => player.Work.SendMail(player.Id, new MailDto
    {
        Type = MailType.Information,
        TitleKey = $"{term}_Title",
        BodyKey = $"{term}_Text",
        Attachment = gift,
        ExpiredAt = player.Now + player.Settings.Constants.MailNewExpiration,
    });
}
