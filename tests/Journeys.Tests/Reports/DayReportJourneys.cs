using Game.UI.Base.Components;
using Game.UI.Views;
using Platform;
using Shared.Protocol.Clans;
using Shared.Protocol.Lobby;

namespace Journeys.Tests;

public class DayReportJourneys : ReportJourney
{
    const string Standing = "AccountLevel|UserPower";

    [Fact]
    public void A_first_day_is_told_with_the_keys_and_types_that_the_back_end_reads()
    {
        var reports = PlayDay();

        AssertKeys(
            reports, "StartRun", $"{Standing}|AttackPoint|HealthPoint|Runnumber|ClanID|AddPower|Interface|Energy",
            "LocationId|MissionsId|WeaponSlot|ArmorSlot|LeftTotemSlot|RightTotemSlot|LeftPetSlot|RightPetSlot|TalentsLevelid");
        AssertKeys(
            reports, "RunRoomInfo",
            $"{Standing}|RoomNumber|StageId|Runnumber|MaxHealth|HealthPoints|Healing|RunLevel|RunXp|RunGold"
                + "|UserDamage|PetDamage|AddPower|RessurectHp|DmgReceived",
            "WorldId|MissionsId|RoomName|PerksId|TalentsLevelid");
        AssertKeys(
            reports, "RunMobDamage", $"{Standing}|MissionsId|RoomNumber|StageId|MobType|MobAmount|DamageSpread|DamageDealed|RunNumber",
            "WorldId|RoomName|PerksId|TalentsLevelid");
        AssertKeys(
            reports, "FinishRun",
            $"{Standing}|RoomNumber|StageId|RunLevel|RunXp|Runnumber|AngelHealing|GoldAmount|GoldBalance|Energy|UserDamage|PetDamage|AddPower|IsLeft",
            "WorldId|MissionsId|RoomName|Killedby|Perks|ResurrectedOnStr|TalentsLevelid");
        AssertKeys(reports, "MainMenuLoaded", "Flag|WorldId|MissionsId|AccountLevel", "");
        AssertKeys(reports, "UiPlayMoreWindow", "Status|WorldId|MissionsId|AccountLevel", "");
        AssertKeys(reports, "UiButtonStatus", Standing, "ButtonName|ButtonStatus|ButtonGroup|TalentsLevelid");
        AssertKeys(
            reports, "VideoAdStatus", $"{Standing}|AdStatus|WorldId|RoomNumber|StageId|RunNumber", "AdMediaSource|TriggerSourceId|TalentsLevelid|MissionsId");
        AssertKeys(reports, "NotEnoughMinerals", $"{Standing}|ResourceRequired|ResourceBalance ", "ResourceName|TalentsLevelid");
        AssertKeys(
            reports, Movement, "ProductAmount|ProductBalance|UserCost|LevelId|BundleVer|IsDepositorClient|SecondaryLevelId",
            "ProductType|Action|TriggerId|TriggerSourceId");
        AssertKeys(
            reports, "EquipmentMovement", $"{Standing}|EquipmentBalance|EquipmentId|EquipmentLevel",
            "TriggerSourceId|TriggerId|HeroSlotCategoryId|EquipmentType|EquipmentValuable|TalentsLevelid");
        AssertKeys(reports, "ClanAction", $"{Standing}|Status|ClanType|ClanPower|RequiredPower|MembersCount", "ClandId|ClanName|Region|TalentsLevelid");
        Assert.Equal("1 Ok", Assert.Single(reports.Named("store_init_failed")).Values("is_init", "error_type"));
        Assert.Equal(["0", "1"], reports.Named("MainMenuLoaded").Select(report => report["Flag"]).Distinct());
        Assert.Superset(
            new HashSet<string> { "TutorialComplete", "Level_pass", "Chapter1Mission1Completed", "bank_press", "Deposit1", "Ltv14" },
            Services.Calls.Where(call => call.Service == "AppsFlyer").Select(call => call.Text.Split(':')[0]).ToHashSet());
    }

    /// <summary>Checks on its way that the movements of each step make the change that the server has made.</summary>
    List<Report> PlayDay()
    {
        Player.Launch(Account.New);
        var reports = Player.ReportsDuring(() =>
        {
            Player.WaitUntilLoaded();
            Player.PlayTutorial();
            Player.Until(() => Player.World is { IsTutorial: false });
        });
        Step(() =>
        {
            Player.PlayMission();
            Player.See<SessionResultWindow>();
        });
        Step(() => Player.Until(() =>
        {
            Player.Pass(3);
            if (Sight.All<UIView>().TrueForAll(view => view is MainMenu or MainMenuHud))
                return true;

            Player.Back();
            return false;
        }, seconds: 60));
        Step(() =>
        {
            Player.GoToBankTab(CrystalsTab);
            Player.Tap("Price", near: "ShopCrystals_pack_02");
            Player.Answer("Buy");
            Player.Until(() => Player.OnServer.Metadata.InappPurchases == 1 && Store.Pending.Count == 0);
        });
        Step(() =>
        {
            var gold = User.Gold.Current;
            Player.GoToBankTab(AdvertsTab);
            Player.Tap("Price", near: $"{AdAction.GetGold}");
            Player.WatchAdvert();
            Player.Until(() => User.Gold.Current > gold);
        });
        Step(() => Ask(new UpgradeEquipmentRequest { ObjectId = Player.Service<UserEquipmentController>().Weapon.EquipmentId }));
        Step(() => Ask(new CampaignRewardRequest { Chapter = 1, Mission = 1, Level = Player.OnServer.Campaign.Rewards[0].Level }));
        Step(() => Ask(new ClanCreateRequest { Name = "Early birds", Description = "", Badge = new(), Localization = Language.English }));
        Step(() => Player.Service<UserGoldController>().CheckEnoughCount(int.MaxValue));
        Step(() => Player.Service<AudioController>().Music.Current = false);
        return reports;

        void Step(Action action)
        {
            var holdings = Holdings();
            var heard = Player.ReportsDuring(action);
            foreach (var movement in heard.Named(Movement))
                holdings[movement["ProductType"]] += SignedAmount(movement);
            Assert.Equal(Holdings(), holdings);
            reports.AddRange(heard);
        }
    }
}
