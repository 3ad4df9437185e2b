/*
 * Three full-screen uses of the kit: a reward popup, the moment after a finished chapter, and the
 * frame of buttons and bars around a running game. Build(UiRect) is reached through KitScene,
 * whose nested view passes its root on, so the pieces are bound as in a real view. Headings and
 * button captions go in as lambdas that return constants, and presses end in the empty Nothing
 * handler.
 */
using Game.UI;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Visual.Scenes;

sealed class Popup : KitScene
{
    protected override void Build(UiRect root)
    {
        root.AddPage(EButtonColor.Green);
        var body = root.AddPopup(() => "Daily reward", "menu/gift", EButtonColor.Gold).Body;
        body.AddPaper(() => "Come back tomorrow for <color=#8A3FD1>a rare key</color>!");
        var rewards = AddShelf(body);
        rewards.AddRewardCell().Show(new(Sprite.Of("currency/gold-bag"), RarityKind.Gold, "5 000"));
        rewards.AddRewardCell().Show(new(Sprite.Of("currency/crystal-pile"), RarityKind.Crystal, "60"));
        // A constant 7 hours 24 minutes, so the value does not run down between two pictures.
        body.AddTimerPill(() => TimeSpan.FromHours(7.4));
        var buttons = body.AddButtonRow();
        buttons.AddButton(EButtonColor.Red, () => "Later", Nothing);
        buttons.AddButton(EButtonColor.Green, () => "Collect", Nothing);
    }
}

sealed class Moment : KitScene
{
    public override float PictureAt => 2.2f;

    protected override void Build(UiRect root)
    {
        root.AddPage(EButtonColor.Green);
        var moment = root.AddMoment(() => "Chapter finished!", Nothing);
        moment.Emblem.AddPicture("menu/trophy").Fill(20, 20, 20, 20);
        moment.Arrive(moment.Body.AddHeading(() => "Your rewards"));
        var rewards = AddShelf(moment.Body);
        // The rarity serves twice: Material() gives the name of the key sprite, and the value
        // itself goes to the cell. Arrive hands the cell back, so Show can still fill it.
        foreach (var rarity in new[] { RarityKind.Uncommon, RarityKind.Rare, RarityKind.Epic })
            moment.Arrive(rewards.AddRewardCell()).Show(new(Sprite.Of($"key/{rarity.Material()}"), rarity, "1"));
    }
}

sealed class Display : KitScene
{
    protected override void Build(UiRect root)
    {
        root.AddSky((lawn, _) => lawn.Fill("#A5E055", "#5FBF4C"));
        var display = root.AddDisplay();
        display.Top.AddIconButton(EButtonColor.Blue, "glyph/pause", Nothing);
        // A share of 1 lets the bar take the width that the pause button and the timer leave over.
        display.Top.AddProgressBar(() => (4, 9), EButtonColor.Blue).PreferredSize(share: 1);
        display.Top.AddTimerPill(() => TimeSpan.FromSeconds(95));
        display.Left.AddIconButton(EButtonColor.Violet, "menu/gift", Nothing).WithBadge(() => true);
        display.Left.AddIconButton(EButtonColor.Violet, "menu/quests", Nothing).WithBadge(() => 3);
        display.Right.AddIconButton(EButtonColor.Blue, "menu/settings", Nothing);
        display.Bottom.AddButton(EButtonColor.Gold, () => "Play", Nothing);
    }
}
