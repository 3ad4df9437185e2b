/*
 * Checks work that touches several accounts at once. Host.EditPlayer runs a piece of code for one
 * player, and through player.Work that code can load others, send them mail or read their
 * profiles. The tests look at the result from outside, through calls or the database, to see that
 * everything was saved together or not at all, and that being loaded by somebody else does not
 * move a player's own time forward.
 */
using Server.Players;
using Server.Storage;

namespace Server.Tests;

/// <summary>What one player's call may do to others.</summary>
public sealed class ManyPlayersTests : ServerTest
{
    [Fact]
    public async Task A_player_is_loaded_once_and_all_players_are_saved_or_none()
    {
        var giver = (await Start()).Id;
        using var other = await Caller.Join(Host.Address, "another device");
        var receiver = other.Account.CharacterId;
        // Loads the receiver twice, and the giver once more beside the player already at hand. If
        // these were separate copies, one of the two gifts or payments would be lost on saving.
        void Give(Player player, int gold)
        {
            player.Work.FindPlayer(receiver)!.Inventory.AddGold(gold);
            player.Work.FindPlayer(receiver)!.Inventory.AddGold(gold);
            player.Work.FindPlayer(giver)!.Inventory.TakeGold(gold);
            player.Inventory.TakeGold(gold);
        }

        Host.EditPlayer(giver, player => Give(player, 5));
        // The giver has 10 less than the initial gold by now, so taking it is refused. The
        // receiver was credited before that, and those credits must not be saved.
        Assert.Throws<Refusal>(() => Host.EditPlayer(giver, player => Give(player, Constants.InitialGold)));
        // Only the first round counts: 5 gold, given twice.
        Assert.Equal(Constants.InitialGold - 10, (await ResetMirror()).Inventory.Gold);
        Assert.Equal(Constants.InitialGold + 10, (await other.Profile()).Inventory.Gold);
    }

    [Fact]
    public async Task No_time_passes_for_an_absent_player_whom_others_load_or_write_to()
    {
        var absent = (await Start()).Id;
        // The single account that exists so far. The later query orders by number, because another
        // device has joined by then.
        var before = Sql.Run(Folder.DatabaseFile, "SELECT state FROM accounts");
        await TravelTo(Noon.AddDays(3));
        Host.EditPlayer("another device", player =>
        {
            player.Work.FindPlayer(absent)!.Notify(NotifyFlags.ClanChatUpdated);
            player.Work.SendMail(absent, new() { ExpiredAt = player.Now.AddDays(1) });
        });

        // Three days have gone by, yet the stored state is the same to the letter, despite the
        // flag and the mail.
        Assert.Equal(before, Sql.Run(Folder.DatabaseFile, "SELECT state FROM accounts ORDER BY number"));
        Assert.Equal(NotifyFlags.ClanChatUpdated | NotifyFlags.NewMail | NotifyFlags.QuestsUpdated, await Changes());
    }

    [Fact]
    public async Task Mail_reaches_only_its_receiver_and_lasts_until_it_expires()
    {
        var receiver = (await Start()).Id;
        using var other = await Caller.Join(Host.Address, "another device");
        Host.EditPlayer("another device", player =>
        {
            var attachment = new LootBagDto { Items = [Keys(ResourceItemType.RareKey, 2)], Avatars = [] };
            player.Work.SendMail(receiver, new() { TitleKey = "short", ExpiredAt = Noon.AddDays(1) });
            player.Work.SendMail(receiver, new() { TitleKey = "long", ExpiredAt = Noon.AddDays(9), Attachment = attachment });

            // Mail sent in the same piece of work can be read at once. The newest comes last, so
            // this is the long one.
            var mail = player.Work.ReadMail(receiver)[^1];
            mail.Read = true;
            player.Work.UpdateMail(mail);
        });
        // A newcomer has letters of his own, so only the last two are compared.
        Assert.Equal([("short", false), ("long", true)], (await Ask(new MailListRequest())).Mails.TakeLast(2).Select(mail => (mail.TitleKey, mail.Read)));
        Assert.DoesNotContain((await other.Ask(new MailListRequest())).Mails, mail => mail.TitleKey is "short" or "long");

        // Day 2 lies between the two expiry dates, day 1 and day 9, so the long letter alone
        // remains, with its attachment intact.
        await TravelTo(Noon.AddDays(2));
        var left = (await Ask(new MailListRequest())).Mails.Where(mail => mail.TitleKey is "short" or "long");
        Assert.Equal([(ResourceItemType.RareKey, 2)], KeysIn(Assert.Single(left).Attachment!.Items));
    }

    [Fact]
    public async Task A_profile_shows_what_others_may_see_as_of_now()
    {
        var character = await Start();
        var bow = Equipment(character.Inventory.Items).First(item => item.ItemType == EquipmentItemType.Weapon);
        await Ask(new EquipItemRequest { ItemId = bow.Id, SlotType = SlotType.Weapon });
        await Win(1);
        await Fight(new() { Chapter = 1, Mission = 2, Level = 2 });
        await Ask(new RenameRequest { Name = "Robin" });
        // After an hour without a call Robin no longer counts as online, while the player being
        // edited does.
        await TravelTo(Noon.AddHours(1));

        Host.EditPlayer("another device", player =>
        {
            player.Character.Name = "Marian";
            var first = player.Settings.GetCampaignDescriptor(1, 1);
            player.Advance(first, first.NumberOfLevels);
            var profiles = player.Work.ReadProfiles([character.Id, ObjectId.New(), player.Id]);
            // The unknown id in the middle is left out without an error, and the others keep the
            // order in which they were asked for.
            Assert.Equal([("Robin", false), ("Marian", true)], profiles.Select(profile => (profile.Name, profile.OnlineStatus)));

            var robin = profiles[0];
            // Gold and crystals read 0 although Robin has some gold: others do not get to see
            // them.
            Assert.Equal((1, 2, 2, 0, 0), (robin.CampaignChapter, robin.CampaignMission, robin.CampaignLevel, robin.Gold, robin.Crystal));
            // Marian has just finished mission 1, so her profile already shows mission 2 at level
            // 0, before anything is saved.
            Assert.Equal((1, 2, 0), (profiles[1].CampaignChapter, profiles[1].CampaignMission, profiles[1].CampaignLevel));
            Assert.Equal(bow.DescriptorId, Assert.Single(robin.Equipments).DescriptorId);
            // Reading a profile must not load its owner into this piece of work.
            Assert.Null(player.Work.FindLoaded<Player>(Player.Account.AccountId));
        });
    }
}
