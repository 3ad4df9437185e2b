/*
 * Shows the small pieces of the kit in their states: prices, buttons, badges, timers and bars in
 * the first scene, item and reward cards in the second, and waiting, empty and failed panels in
 * the third. The first two stack shelves in one column, and AddShelf keeps the pieces on them at
 * their own heights. The states come from short arrays of values, so a further state is usually
 * one more entry. Some arrays depend on their order, because an index is added to a rarity or the
 * last entry is treated apart.
 */
using Game.UI;
using Kalvo.Engine.Descriptions;
using Platform;
using Shared.Types.Enums;

namespace Visual.Scenes;

sealed class Prices : KitScene
{
    protected override void Build(UiRect root)
    {
        var column = root.AddPage(EButtonColor.Blue).AddColumn(30).Fill(36, -100, 36);
        column.AddHeading(() => "Prices");
        // The last entry is shown disabled below, so a new price belongs before it. One price asks
        // for 1,250,000 gold with 600 owned, which shows what a player cannot afford.
        Price[] prices =
        [
            Price.Gold(12400), Price.Crystals(300), Price.Energy(5),
            Price.Key(ChestType.Epic, 4), Price.Money("$4.99"), Price.Advert,
            Price.Free, Price.Gold(1_250_000, owned: 600), Price.Crystals(80),
        ];
        // Nine prices make three shelves of three. A tenth would open a fourth shelf and push down
        // what follows.
        foreach (var three in prices.Chunk(3))
        {
            var shelf = AddShelf(column);
            // The loop variable is new in each round, so each lambda keeps its own price. EnableIf
            // compares it with the last entry, which leaves eight buttons enabled and the 80
            // crystals disabled.
            foreach (var price in three)
                shelf.AddPriceButton(() => price, Nothing).EnableIf(() => price != prices[^1]);
        }

        var tall = AddShelf(column);
        tall.AddPriceButton(() => Price.Gold(800), Nothing, () => "Upgrade");
        tall.AddPriceButton(() => Price.Energy(5, owned: 3), Nothing, () => "Play again", EButtonColor.Gold);

        column.AddHeading(() => "Buttons and badges");
        var buttons = AddShelf(column, 40);
        buttons.AddButton(EButtonColor.Violet, () => "Fuse", Nothing, "talent/enhance").PreferredSize(300).WithBadge(() => true);
        buttons.AddIconButton(EButtonColor.Blue, "menu/mail", Nothing).WithBadge(() => 3);
        buttons.AddIconButton(EButtonColor.Blue, "menu/clan", Nothing).WithBadge(() => 250);
        buttons.AddPriceButton(() => Price.Crystals(180), Nothing).WithBadge(() => "-40%", EButtonColor.Red);

        column.AddHeading(() => "Time and progress");
        var timers = AddShelf(column);
        // These come to 2 days 7:33:20, then 2:14:33, then 4:32, and a time that ran out five
        // seconds ago.
        foreach (var seconds in new[] { 200_000, 8_073, 272, -5 })
            timers.AddTimerPill(() => TimeSpan.FromSeconds(seconds));
        var bars = AddShelf(column);
        // Empty, partly filled, and 12 of 10, which shows how the bar treats a value beyond its
        // end.
        foreach (var done in new[] { 0, 3, 12 })
            bars.AddProgressBar(() => (done, 10)).PreferredSize(310);

        var last = AddShelf(column, 30);
        last.AddAvatar(() => default);
        last.AddAvatar(() => new(null, AvatarKind.Premium), size: 170);
        // The bound value is a constant and the callback ignores it: the binding serves to run
        // Init when the view is bound. The component is then looked up below the shelf, so a
        // second switcher there would make that lookup ambiguous.
        last.AddPart<FunctionalSwitcherComponent>()
            .Bind(() => 0, _ => last.Object.Get<FunctionalSwitcherComponent>(Find.Children)!.Init(1, 9, level => $"Level {level}"));
    }
}

sealed class Cards : KitScene
{
    /// <summary>
    /// The order matters: the position in this list decides the rarity and the level on the card.
    /// </summary>
    static readonly string[] items = ["weapon/knife", "armor/heavy", "totem/lynx", "weapon/bow", "pet/fire", "totem/dragon"];

    protected override void Build(UiRect root)
    {
        var column = root.AddPage(EButtonColor.Violet).AddColumn(30).Fill(24, -100, 24);
        column.AddHeading(() => "Items");
        var rarities = AddShelf(column, 12);
        // Rarity counts up from Common, so the enum needs five consecutive values after it. Levels
        // run 1, 7, 13, 19, 25, 31.
        foreach (var (index, item) in items.Index())
            rarities.AddItemCard().PreferredSize(160, 186).Show(new(Sprite.Of($"item/{item}"), RarityKind.Common + index, $"Lv. {index * 6 + 1}"));

        var marked = AddShelf(column, 24);
        // Marks are flags and can be joined, as in the second entry. The empty card gets no level
        // text.
        foreach (var marks in new[] { CardMarks.New, CardMarks.Worn | CardMarks.CanUpgrade, CardMarks.Chosen, CardMarks.Locked, CardMarks.Empty })
            marked.AddItemCard().Show(new(Sprite.Of("item/weapon/axe"), RarityKind.Rare, marks == CardMarks.Empty ? "" : "Lv. 8", marks));

        column.AddHeading(() => "Rewards");
        AddRewards(column, new("currency/gold-bag", RarityKind.Gold, "5 000"), new("currency/crystal-pile", RarityKind.Crystal, "60"),
            new("currency/energy", RarityKind.None, "20"), new("key/epic", RarityKind.Epic, "2"),
            new("currency/experience", RarityKind.None, "128.4K", CardMarks.Hint));
        // Common + index again: equipment is Common and pet stands four steps higher.
        AddRewards(column, [.. new[] { "equipment", "weapon", "armor", "totem", "pet" }.Select(
            (kind, index) => new Reward($"loot/{kind}", RarityKind.Common + index, "1", CardMarks.Hint))]);
        AddRewards(column, [.. new[] { CardMarks.Claimed, CardMarks.CanClaim, CardMarks.Locked }.Select(
            marks => new Reward("chest/rare", RarityKind.Rare, "1", marks))]);
    }

    /// <summary>
    /// Puts one shelf of reward cells under the column and turns each icon name into a sprite, so
    /// that callers list plain values.
    /// </summary>
    static void AddRewards(UiRect column, params Reward[] rewards)
    {
        var shelf = AddShelf(column, 24);
        foreach (var reward in rewards)
            shelf.AddRewardCell().Show(new(Sprite.Of(reward.Icon), reward.Rarity, reward.Amount, reward.Marks));
    }

    readonly record struct Reward(string Icon, RarityKind Rarity, string Amount, CardMarks Marks = CardMarks.None);
}

sealed class BodyStates : KitScene
{
    protected override void Build(UiRect root)
    {
        var page = root.AddPage(EButtonColor.Gray).Fill();
        // Takes a column and a row, not a position. Steps of 530 and 930 against a size of 510 by
        // 910 leave gaps of 20: Well(1, 0) lands at 550, 40 and Well(0, 1) at 20, 970.
        UiRect Well(float x, float y) => page.AddPanel("panel/well").Place(20 + x * 530, 40 + y * 930, 510, 910).Rect;

        Well(0, 0).AddWaitingState();
        Well(1, 0).AddEmptyState("menu/mail", () => "No letters today. Win a cup, and one will come!").AddButton(EButtonColor.Gold, () => "Play", Nothing);
        Well(0, 1).AddFailedState(Nothing);
    }
}
