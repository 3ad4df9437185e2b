using Game.Analytics;
using Game.Social;
using Game.UI.Views;
using Settings.Game.Entity;
using Shared.Protocol.Clans;
using Shared.Protocol.Lobby;

namespace Journeys.Tests;

public class MovementReportJourneys : ReportJourney
{
    UserEquipmentController Equipment => Player.Service<UserEquipmentController>();

    [Fact]
    public void What_is_bought_and_upgraded_is_told_with_its_cause_and_the_servers_amounts()
    {
        Player.Start(Account.Ready.Gold(5000).Crystals(5000).Energy(0).Keys(ResourceItemType.RareKey, 1).Level(5)
            .Items(EquipmentItemType.Totem, EquipmentItemRarity.Common, count: 3, level: 99).Wearing(SlotType.Weapon, EquipmentItemRarity.Common));
        var offers = Server.Settings.Offers;
        var rareChest = new ChestOfferPurchaseRequest
        {
            OfferDescriptorId = offers.OfType<ChestOfferDescriptor>().First(offer => offer.Type == ChestType.Rare).Id,
        };
        var weapon = Equipment.GetWornItems().First();
        var totems = Equipment.Equipments.Where(item => item.Level > 1).ToList();

        AssertMoves(
            () => Ask(new MarketOfferPurchaseRequest
            {
                OfferDescriptorId = offers.First(offer => offer is MarketOfferDescriptor { PaymentType: not PaymentType.Ad }).Id,
            }),
            "spend Gems buy_coins", "received Gold buy_for_crystals");
        AssertMoves(
            () => Ask(new EnergyOfferPurchaseRequest
            {
                OfferDescriptorId = offers.First(offer => offer is EnergyOfferDescriptor { Type: not PaymentType.Ad }).Id,
            }),
            "spend Gems buy_energy", "received Energy buy_for_crystals");
        var chest = AssertMoves(() => Ask(rareChest), "spend Rare_key open_chest");
        Assert.Equal("Chest Rare", chest.Named("EquipmentMovement")[0].Values("TriggerSourceId", "TriggerId"));
        AssertMoves(() => Ask(rareChest), "spend Gems open_chest");

        var upgrade = AssertMoves(() => Player.Await(Equipment.UpgradeEquipment(weapon, isAds: false, exchangeCrystals: false)!), "spend Gold upgrade_equip");
        Assert.Matches(@"^Common_Weapon_\w+_2$", upgrade.Named(Movement)[0]["TriggerId"]);
        AssertMoves(
            () => Ask(new UpgradeEquipmentRequest { ObjectId = weapon.ObjectId, IsAdUsed = true }), "spend Gold ads_upgrade_equip",
            "received Gold ads_upgrade_equip");
        AssertMoves(() => Player.Await(Player.Service<UserTalentController>().TalentRollRequest()!), "spend Gold updgrade_talents");

        var fusion = AssertMoves(() => Player.Await(Equipment.FuseEquipment(totems)!), "received Gold fuseback");
        Assert.Equal(
            $"Fuse {totems[1].Level}_{totems[2].Level} Totem Uncommon",
            Assert.Single(fusion.Named("EquipmentMovement")).Values("TriggerSourceId", "TriggerId", "HeroSlotCategoryId", "EquipmentValuable"));
        var recycling = AssertMoves(() => Player.Await(Equipment.RecycleEquipment(Equipment.GetEquipmentData(weapon.ObjectId)!)!), "received Gold disassemble");
        Assert.Equal(
            $"disassemble {recycling.Named(Movement)[0]["ProductAmount"]} Weapon {weapon.Id} 3 0",
            Assert.Single(recycling.Named("EquipmentMovement"))
                .Values("TriggerSourceId", "TriggerId", "HeroSlotCategoryId", "EquipmentId", "EquipmentLevel", "EquipmentBalance"));

        AssertMoves(() => Ask(new RenameRequest { Name = "Free of charge" }));
        AssertMoves(() => Ask(new RenameRequest { Name = "Paid for" }), "spend Gems change_name");
        var avatar = Player.Service<Game.Shop.BankOffersController>().GetPremiumAvatars(withDiscount: false)[0].MarketOfferDescriptor!;
        AssertMoves(() => Ask(new MarketOfferPurchaseRequest { OfferDescriptorId = avatar.Id }), "spend Gems avatar");
    }

    [Fact]
    public void Days_that_are_claimed_together_are_told_as_if_claimed_one_by_one()
    {
        const int days = 7;
        Player.Start(Account.Ready);

        // A first evening belongs to the day after, in whatever zone this machine stands.
        for (var night = 0; night < days && Player.Service<CalendarRewardController>().GetUnclaimedDays().Count < days; night++)
        {
            Player.Quit();
            Server.MoveClock(TimeSpan.FromDays(1));
            Player.Start();
        }

        var calendar = Player.Service<CalendarRewardController>();
        var unclaimed = calendar.GetUnclaimedDays();
        var holdings = Holdings();
        var reports = Player.ReportsDuring(() =>
        {
            calendar.CalendarRewardClaimAll(null);
            Player.Until(() => !calendar.HaveUnclaimedReward);
        });

        Assert.Equal(days, unclaimed.Count);
        Assert.Equal(unclaimed, reports.Where(report => report.Name is Movement or "EquipmentMovement").Select(
            report => (int)report.Number("TriggerId")).Order());
        Assert.All(reports.Named(Movement), report =>
            Assert.Equal(holdings[report["ProductType"]] += report.Number("ProductAmount"), report.Number("ProductBalance")));
        Assert.Equal(Holdings(), holdings);
    }

    [Fact]
    public void A_quests_key_is_received_and_spent_on_its_chest()
    {
        Player.Start(Account.Ready.DailyTasksDone());
        var daily = Player.OnServer.QuestsData.Quests.First(quest => quest.Type == QuestType.Daily);
        foreach (var task in daily.Tasks)
            Ask(new QuestTaskClaimRequest { QuestDescriptorId = daily.DescriptorId, TaskId = task.TaskId });
        var items = ItemCount;
        Player.Tap(ScriptLocalization.Hud_Quests);
        var reports = Player.ReportsDuring(() =>
        {
            Player.Tap("Claim quest");
            TakePrizes();
        });

        Assert.Equal(["received 1 Uncommon_key daily_quests", "spend 1 Uncommon_key open_chest"], Movements(reports));
        Assert.Equal(ItemCount - items, reports.Named("EquipmentMovement").Count);
    }

    [Fact]
    public void Energy_from_the_clan_is_told_but_a_gift_by_mail_is_not()
    {
        Player.Start(Account.Ready.InClan().Energy(10).Mail(new() { Attachment = new() { Gold = 70 } }));
        var clan = Player.Service<UserClanController>().MyClanInfo!;
        var gold = User.Gold.Current;
        var gift = Player.Service<MailController>().Mails.First(mail => mail.MailDto.Attachment?.Gold == 70);
        Assert.Empty(Player.ReportsDuring(() => Ask(new MailClaimRequest { MailId = gift.MailDto.Id })));
        Assert.Equal(gold + 70, User.Gold.Current);

        var reports = Player.ReportsDuring(() =>
        {
            Player.Service<UserClanEnergyController>().RequestEnergy();
            Player.Skip(TimeSpan.FromMinutes(10), frameSeconds: 2);
        });
        Assert.NotEmpty(reports.Named(Movement));
        Assert.All(reports.Named(Movement), report =>
            Assert.Equal($"received Energy clan_donate {clan.AnalyticsId}", report.Values("Action", "ProductType", "TriggerSourceId", "TriggerId")));
    }

    [Fact]
    public void A_gift_to_a_clanmate_and_a_battle_beside_one_are_told()
    {
        Server.Switch("Life", new { Pace = 0 });
        Player.Start(Account.Ready.InClan());
        var asker = Server.Prepare("asker", Account.Ready.InClan().AsksForEnergy());
        var gift = AssertMoves(() => Ask(new ClanEnergyDonateRequest { RequestorId = asker }), "spend Energy clan_donate");
        Assert.Equal($"{Player.Service<UserClanController>().MyClanInfo!.Id}", gift[0]["TriggerId"]);

        var buddy = Player.Service<ClanBuddyController>().Buddies[0];
        var battle = Player.ReportsDuring(() =>
        {
            Player.Tap("With a companion");
            Player.Tap("Take along", near: buddy.Name);
            Player.Until(() => Player.World != null);
            Player.PlayMission();
            Player.Until(() => Player.OnServer.Statistics.Snapshot.TotalBattles == 1);
            Player.See<SessionResultWindow>();
        });
        Assert.Equal($"{buddy.Power}", Assert.Single(battle.Named("StartRun"))["AddPower"]);
        Assert.Contains($"spend {Server.Settings.Constants.EnergyForBattleWithSnapshot} Energy gameplay", Movements(battle));
        Assert.Matches(@"^W1_M1_R\d+_N1$", battle.Named(Movement).First(report => report["TriggerSourceId"] == "mob_drop")["TriggerId"]);
        Assert.Contains(Platform.Services.Calls, call => call.Text.StartsWith("Chapter1Mission1Completed"));
    }

    [Fact]
    public void A_reward_that_is_claimed_in_the_mailbox_names_what_it_was_for()
    {
        (MailType Type, string Cause)[] mails =
        [
            (MailType.CvcStageReward, "competition MileStone_LMail_NMail_M1"), (MailType.CvcTournamentReward, "competition final_LMail_P2_M1"),
            (MailType.PvpStageReward, "pvp_x8_competition MileStone_LMail_NMail_M1"), (MailType.PvpTournamentReward, "pvp_x8_competition final_LMail_P2_M1"),
            (MailType.LadderStageReward, "pvp_ladder_competition MileStone_LMail_NMail_M1"),
            (MailType.LadderTournamentReward, "pvp_ladder_competition final_LMail_P2_M1"),
            (MailType.OrvellLinkReward, "social_link SOV_W1_M1"),
        ];
        MailParam[] places = [MailParam.CvcPlace, MailParam.PvpPlace, MailParam.LadderPlace];
        var account = Account.Ready;
        foreach (var (type, _) in mails)
            account = account.Mail(new()
            {
                Type = type,
                Attachment = new() { Gold = 100 },
                Parameters = [.. places.Select(key => new MailParameterDto { Key = key, Value = "2" })],
            });
        Player.Start(account);
        Player.Tap(ScriptLocalization.Hud_Mail);

        var mailbox = Player.Service<MailController>();
        var reports = Player.ReportsDuring(() =>
        {
            foreach (var left in Enumerable.Range(0, mailbox.Mails.Count(mail => mail.HasUnclaimedReward)).Reverse())
            {
                Player.ScrollTo(ScriptLocalization.Button_Claim);
                Player.Tap(ScriptLocalization.Button_Claim);
                Player.Until(() => mailbox.Mails.Count(mail => mail.HasUnclaimedReward) == left);
            }
        });
        Assert.Equal(mails.Select(mail => mail.Cause).Order(), reports.Named(Movement).Select(report => report.Values("TriggerSourceId", "TriggerId")).Order());
    }

    [Fact]
    public void A_competitions_reward_names_league_and_milestone_unless_it_came_by_mail()
    {
        Player.Start(Account.Ready);
        var reporter = Player.Service<EquipmentMovementAnalyticsController>();
        var reward = new InventoryDeltaDto
        {
            Energy = -5,
            Created = [new ResourceItemDto { ItemType = ResourceItemType.Revival, Count = 1 },
                new ResourceItemDto { ItemType = ResourceItemType.MythicKey, Count = 2 }],
        };
        var reports = Player.ReportsDuring(() =>
        {
            reporter.OnCvcMilestoneRewardClaim(reward, LeagueType.Gold, CvcStage.Stage3, CvcMilestone.Milestone2, 0);
            reporter.OnCvcMilestoneRewardClaim(reward, LeagueType.Gold, CvcStage.Stage3, CvcMilestone.Milestone2, 1);
            reporter.OnPvpMilestoneRewardClaim(reward, LeagueType.Copper, PvpStage.Matchmaking, PvpMilestone.Milestone3, 0);
            reporter.OnLadderTournamentRewardClaim(reward, LeagueType.Bronze, 3, 0);
        });

        Assert.Equal(
            [
                "Mythic_key competition MileStone_L4_N8_M0", "Mythic_key competition MileStone_LMail_NMail_M1",
                "Mythic_key pvp_x8_competition MileStone_L1_N3_M0", "Mythic_key pvp_ladder_competition final_L2_P3_M0",
            ],
            reports.Select(report => report.Values("ProductType", "TriggerSourceId", "TriggerId")));
    }

    /// <summary>These movements are told, and together they make the change that the server has made.</summary>
    List<Report> AssertMoves(Action action, params string[] expected)
    {
        var holdings = Holdings();
        var reports = Player.ReportsDuring(action);
        var movements = reports.Named(Movement);
        Assert.Equal(expected, movements.Select(report => report.Values("Action", "ProductType", "TriggerSourceId")));
        foreach (var movement in movements)
            holdings[movement["ProductType"]] += SignedAmount(movement);
        Assert.Equal(Holdings(), holdings);
        Assert.All(movements, report => Assert.Equal(holdings[report["ProductType"]], report.Number("ProductBalance")));
        return reports;
    }
}
