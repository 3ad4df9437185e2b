using Game.Sessions;
using Game.Social;
using Game.UI.Views;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Roulette;
using Newtonsoft.Json;
using Platform;
using Settings.Game.Entity;
using static Shared.Types.Enums.EquipmentItemRarity;

namespace Journeys.Tests;

/// <summary>
/// The program is closed at a random moment within two seconds after something was paid for or won, while a third of the server's answers
/// fail. After the next start the player has exactly that, once. For a long sweep by hand, <c>CLOSING_SEEDS=0-299</c> closes it 300 times.
/// </summary>
public class ClosingJourneys : HeroJourney
{
    const int GiftGold = 100, AdvertGold = 100, PackCrystals = 80;

    static readonly Account account = Account.Ready.Strong().MissionDone(1, 4).Level(30).Gold(50_000).Crystals(1000)
        .Keys(ResourceItemType.EpicKey, 1).Items(EquipmentItemType.Weapon, Rare, 3)
        .Mail(new() { Type = MailType.Information, Attachment = new() { Gold = GiftGold } });

    readonly (string Name, Func<Deed> Prepare)[] deeds;
    CharacterDto before = null!;

    public ClosingJourneys() => deeds =
    [
        ("payment", Payment), ("spin", Spin), ("roll", Roll), ("revival", Revival), ("chest", Chest), ("fusion", Fusion), ("result", Result), ("claim", Claim),
        ("video", Video),
    ];

    /// <param name="Do">Pays or wins.</param>
    /// <param name="Check">After the next start, with what the server holds in the lobby.</param>
    /// <param name="Resume">What comes before the lobby.</param>
    sealed record Deed(Action Do, Action<CharacterDto> Check, Action? Resume = null);

    GameSessionController Session => Player.Session;
    List<MailMessageContainer> Mails => Player.Service<MailController>().Mails;

    public static TheoryData<int> Seeds()
    {
        var (first, last) = Environment.GetEnvironmentVariable("CLOSING_SEEDS")?.Split('-') is [var from, var to] ? (int.Parse(from), int.Parse(to)) : (0, 8);
        return [.. Enumerable.Range(first, last - first + 1)];
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void What_was_paid_for_or_won_is_there_once_after_the_next_start(int seed)
    {
        Player.Expect(RandomJourneys.FaultMessages);
        Player.Start(account);

        // A journey has the same random numbers in every run, and so every seed would see the same wheel.
        for (var i = 0; i < seed; i++)
            GameplayRandom.Current.Next();
        var (name, prepare) = deeds[seed % deeds.Length];
        var deed = prepare();
        before = Player.OnServer;
        var delay = new Random(seed).NextDouble() * 2;
        string[] kinds = ["Status", "DropBefore", "DropAfter", "Half"];
        Server.SetFaults([.. kinds.Select(kind => new { Path = "*", Kind = kind, Status = 503, Calls = 1000, Share = 0.1 })]);
        deed.Do();
        Player.Pass(delay);
        Player.Kill();

        try
        {
            if (deed.Resume == null)
            {
                // The next start has to cope with the same server for a while.
                Player.Launch();
                Player.Pass(delay * 3);
                Server.SetFaults();
            }
            else
            {
                Server.SetFaults();
                Player.Start();
                deed.Resume();
            }

            Player.ReturnToLobby();
            Player.CheckBalances();
            deed.Check(Player.OnServer);
        }
        catch (Exception failure)
        {
            throw new JourneyException($"After a {name}, closed {delay:0.000} s later: {failure}");
        }
    }

    Deed Payment()
    {
        Player.GoToBankTab("currency/crystal");
        Player.Tap("Price", near: "ShopCrystals_pack_01");
        Player.Until(() => Player.Host.Offers("Buy"));
        return new(() => Player.Host.Answer("Buy"), after =>
        {
            Assert.Equal(before.Inventory.Crystal + PackCrystals, after.Inventory.Crystal);
            Assert.Empty(Store.Pending);
        });
    }

    Deed Video()
    {
        Player.GoToBankTab("currency/advert");
        Player.Tap("Price", near: $"{AdAction.GetGold}");
        Player.Until(() => Player.Host.Offers(ScriptedPlayer.CloseVideo));
        return new(
            () =>
            {
                // The service tells of the reward and of the end in a frame each.
                Player.WatchAdvert();
                Player.Frames(2);
            },
            after => Assert.Equal(before.Inventory.Gold + AdvertGold, after.Inventory.Gold));
    }

    Deed Roll()
    {
        Player.GoTo(MenuPageType.Talents);
        return new(() => Player.Tap("Roll"), after =>
        {
            Player.Until(() => Player.OnServer.Talents.RolledId == null);
            Assert.Equal(after.Inventory.Gold < before.Inventory.Gold ? 1 : 0, Player.OnServer.Talents.SumTalentLevel);
        });
    }

    Deed Chest()
    {
        Player.GoToBankTab("chest/rare");
        return new(() => Player.Tap("Price", near: "EpicChest"), after =>
            Assert.Equal(KeysOf(before) - KeysOf(after),
                after.Inventory.Items.OfType<EquipmentItemDto>().Count() - before.Inventory.Items.OfType<EquipmentItemDto>().Count()));

        static int KeysOf(CharacterDto character) =>
            character.Inventory.Items.OfType<ResourceItemDto>().Where(key => key.ItemType == ResourceItemType.EpicKey).Sum(key => key.Count);
    }

    Deed Fusion()
    {
        Player.GoTo(MenuPageType.Hero);
        Player.Tap(ScriptLocalization.Hero_Fuse);
        for (var i = 0; i < 3; i++)
            TapCard(card => card is { Rarity: RarityKind.Rare, LockState: EquipmentItem.EquipmentItemState.None });
        return new(() => Player.Tap("FuseButton"), after => Assert.Contains((Count(after, Rare), Count(after, Epic)), ((int, int)[])[(3, 2), (0, 3)]));

        int Count(CharacterDto character, EquipmentItemRarity rarity) => character.Inventory.Items.OfType<EquipmentItemDto>()
            .Count(item => Server.Settings.Items.OfType<EquipmentDescriptor>().Single(row => row.Id == item.DescriptorId).Rarity == rarity);
    }

    Deed Claim()
    {
        Player.Tap(ScriptLocalization.Hud_Mail);
        Player.ScrollTo(ScriptLocalization.Button_Claim);
        var unclaimed = Unclaimed();
        return new(() => Player.Tap(ScriptLocalization.Button_Claim), after =>
        {
            // The letters may come after the lobby.
            Player.Until(() => Mails.Count > 0);
            Assert.Equal(unclaimed > Unclaimed(), (after.Inventory.Gold, after.Inventory.Crystal) != (before.Inventory.Gold, before.Inventory.Crystal));
        });

        int Unclaimed() => Mails.Count(mail => mail.HasUnclaimedReward);
    }

    Deed Result()
    {
        FightInto(room: 2);
        SessionResult result = null!;
        return new(
            () =>
            {
                Session.KillSession(GameTerminatingType.FromMenu);
                result = Session.LastResult!;
            },
            _ =>
            {
                Player.Until(() => Player.Service<SessionLootDepositController>().DepositStorageIsEmpty, seconds: 90);
                Assert.True(result.Gold > 0);
                Assert.Equal(before.Inventory.Gold + result.Gold, Player.OnServer.Inventory.Gold);
            });
    }

    /// <summary>If the revival was paid for, the session goes on with a living hero.</summary>
    Deed Revival()
    {
        FightInto(room: 1);
        Player.Die();
        Player.See<RevivePopup>();
        Player.Until(() => Player.CanTap(ScriptLocalization.Revive_GetUp));
        return new(() => Player.Tap(ScriptLocalization.Revive_GetUp), _ => { }, () =>
        {
            if (Player.OnServer.Inventory.Crystal == before.Inventory.Crystal)
                return;

            Player.See(ScriptLocalization.SessionRestorePopup_Title);
            Player.Tap(ScriptLocalization.OK);
            Player.Until(() => Player.World != null);
            Player.WaitUntilLoaded();
            Assert.True(Player.Service<SessionHealthController>().IsAlive);
        });
    }

    /// <summary>The session's record holds the prize as soon as the wheel counts as used.</summary>
    Deed Spin()
    {
        FightInto(room: 0);
        Player.FightUntil(Player.Sees<WheelInLocationWindow>, seconds: 900);
        var abilities = Abilities();
        var isAbility = false;
        Session.OnGetWheelDescription.Subscribe(Session.Lifetime, (prize, _) => isAbility = prize.Type == RouletteItemType.Ability);
        var record = "";
        return new(
            () =>
            {
                Player.Tap(ScriptLocalization.Wheel_Spin);
                record = JsonConvert.SerializeObject(Session.AccumulativeSummary);
            },
            _ => { },
            () =>
            {
                Player.See(ScriptLocalization.SessionRestorePopup_Title);
                Assert.Equal(record, JsonConvert.SerializeObject(Session.AccumulativeSummary));
                Assert.Equal(abilities + (isAbility ? 1 : 0), Abilities());
            });

        int Abilities() => Player.Service<UserPassiveAbilityController>().Abilities.Sum(ability => ability.Count);
    }

    void FightInto(int room)
    {
        Player.StartMission(1, 5);
        Player.FightUntil(() => Session.GetGameSession().CurrentMissionLevel.Step.Index >= room && Player.World is { Control.IsPlaying: true }, seconds: 900);
    }
}
