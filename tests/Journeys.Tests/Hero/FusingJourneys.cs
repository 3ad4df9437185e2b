/*
 * Tests the forge, where three items of one rarity become one of the next. The journeys start on
 * the hero page with a prepared account, choose cards with Pick, and tap the fuse button; one
 * opens and closes the window from code, and another compares the descriptions without any window.
 * StartAt, TapCard, Despite and the views of the equipment come from HeroJourney. Results are
 * checked on the screen and, in the first journey, on the server too.
 */
using Game.Descriptions;
using Game.UI.Views;
using Kalvo.Engine.Descriptions;
using static Shared.Types.Enums.EquipmentItemRarity;

namespace Journeys.Tests;

public class FusingJourneys : HeroJourney
{
    [Fact]
    public void Three_items_of_which_one_is_worn_become_a_rarer_one_that_is_worn()
    {
        // The worn armor starts one level below this, so the forge first warns that it isn't ripe
        // and a single upgrade is enough to ripen it.
        var highest = Server.Settings.Items.OfType<Settings.Game.Entity.EquipmentDescriptor>()
            .First(row => row is { Rarity: Rare, Type: EquipmentItemType.Armor }).MaxLevel;
        StartAt(MenuPageType.Hero,
            Account.Ready.Gold(1_000_000).Wearing(SlotType.Armor, Rare, highest - 1, variant: 1).Items(EquipmentItemType.Armor, Rare, 2, level: 3, variant: 1));
        Player.Tap(ScriptLocalization.Hero_Fuse);
        Player.Picture("Forge");
        Pick(1);
        // A common card doesn't fit the rare one already picked. It must not take a place, for the
        // two picked next still have to complete the three.
        TapCard(card => card.Rarity == RarityKind.Common);
        Player.Picture("OnePicked");
        Pick(2);
        Player.Picture("AllPicked");

        Player.Tap("FuseButton");
        Player.See<FusionWarningPopup>();
        Player.Picture("NotRipe");
        Player.Tap("Upgrade");
        Player.See(ScriptLocalization.MaxStage);
        Player.Back();
        // The visit to the upgrade has emptied the choice, so all three are picked again.
        Pick(3);
        Player.DoubleTap("FuseButton");
        var result = Player.See<FuseResultWindow>();
        Player.Picture("Whirl", after: 0.4);
        // Pressed in the middle of the whirl, Back must not close the window: the result still has
        // to appear, with its own back button.
        Player.Back();
        Player.Until(() => result.ButtonBackIsVisible);
        Player.Picture("Result");
        Assert.Equal(ScriptLocalization.MaxStage, result.Attributes.First().Name);
        Player.Tap(ScriptLocalization.Button_Continue);

        Player.SeeNo<FuseResultWindow>();
        Assert.False(Player.See<FuseWindow>().ShowSlotEquipment);
        // The worn item must be the very one the result showed, and the server must agree on its
        // id.
        Assert.Equal(result.Data!.EquipmentResult.ObjectId, Equipment.Armor.EquipmentId);
        Assert.Equal(Equipment.Armor.EquipmentId, ItemsOnServer.Single(item => item.SlotType == SlotType.Armor).Id);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_forge_outlasts_a_refusal_and_a_lost_answer(bool isRefused)
    {
        // A player who owns a rarer item of the kind needn't upgrade first.
        StartAt(MenuPageType.Hero, Account.Ready.Items(EquipmentItemType.Weapon, Rare, 3).Items(EquipmentItemType.Weapon, Epic));
        Player.Tap(ScriptLocalization.Hero_Fuse);
        Pick(3);
        Despite(isRefused, "/inventory/fuse", () => Player.Tap("FuseButton"), Player.Sees<FuseResultWindow>);
        Player.Picture("Weapon", after: 3);
    }

    [Fact]
    public void The_forge_may_be_closed_in_any_frame_before_its_cards_have_come()
    {
        StartAt(MenuPageType.Hero, Account.Ready);
        for (var frames = 0; frames < 6; frames++)
        {
            var window = Player.Service<Game.UI.UIConfig>().FuseWindow.Open()!;
            // Closes the window after 0, 1 and up to 5 frames, to hit different moments of its
            // loading. The five frames afterwards let anything late arrive, which must not leave a
            // window open.
            Player.Frames(frames);
            window.Close();
            Player.Frames(5);
        }

        Assert.Empty(Player.Windows);
    }

    [Fact]
    public void Every_fusion_of_a_ripe_item_makes_it_better_and_says_so_in_words_that_exist()
    {
        Player.Start();
        var items = Player.Service<IItemDescriptionProvider>();
        // The order matters: the type is EquipmentType.Weapon plus the index, so the list has to
        // follow the enumeration.
        IEquipmentDescription[][] kinds = [items.Weapons, items.Armors, items.Totems, items.Pets];
        // Pairs each item with those of the same subtype that are one rarity higher. The old one
        // counts at its last level and the new one at level 1, the narrowest comparison, and even
        // there no value may fall.
        var rows =
            from kind in kinds.Index()
            let type = EquipmentType.Weapon + kind.Index
            from old in kind.Item
            from fused in kind.Item
            where fused.Rarity == old.Rarity + 1 && Equipment.GetEquipmentSubTypeStr(old.Id, type) == Equipment.GetEquipmentSubTypeStr(fused.Id, type)
            select FuseComparison.Rows(items, new() { Id = old.Id, Type = type, Level = old.Levels.Count }, new() { Id = fused.Id, Type = type, Level = 1 });
        Assert.All(rows, fusion => Assert.True(fusion.Count > 1 && fusion.TrueForAll(row => !row.Name.Contains("MissingKey"))));
        Assert.All(rows.SelectMany(fusion => fusion), row => Assert.True(row.CurrentAmount >= row.PreviousAmount));
    }

    /// <summary>
    /// The filter is applied anew for each tap, so a card whose LockState has changed by being
    /// picked is passed over. Needs at least count rare cards that are still free.
    /// </summary>
    void Pick(int count)
    {
        for (var i = 0; i < count; i++)
            TapCard(card => card is { Rarity: RarityKind.Rare, LockState: EquipmentItem.EquipmentItemState.None });
    }

    [Fact]
    public void Who_leaves_the_forge_too_early_is_shown_the_new_item_all_the_same()
    {
        StartAt(MenuPageType.Hero, Account.Ready.Items(EquipmentItemType.Weapon, Rare, 3).Items(EquipmentItemType.Weapon, Epic));
        Player.Tap(ScriptLocalization.Hero_Fuse);
        Pick(3);
        // Set just before the tap, so the answer to the fusion is still on its way when Back
        // closes the forge. The popup then has to come up without that window.
        Player.LongestAnswer = 8;
        Player.Tap("FuseButton");
        Player.Back();
        Player.SeeNo<FuseWindow>();
        Player.See<LateGoodsPopup>();
        Player.Picture("Late");
        Player.Tap(ScriptLocalization.Button_Continue);
        // Rare items went in, so the item revealed late must be Epic, one rarity higher.
        Assert.Equal(RarityKind.Epic, Player.See<EquipmentRewardWindow>().Rarity);
        Player.Picture("Revealed", after: 2);
    }
}
