using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;
using static Game.UI.Views.WheelInLocationWindow;

namespace Game.UI;

/// <summary>The prize of a wheel, written on a plate in front of it.</summary>
public sealed class BonusWheelRewardText : APropertyBindableBehaviour
{
    [Inject] readonly IconProvider iconProvider = null!;

    UiRect plate = null!;

    public bool IsVisible { get; private set; }
    public string RewardText { get; private set; } = "";
    public Sprite? RewardSprite { get; private set; }

    bool GivesExperienceToo { get; set; }

    public void ShowReward(RouletteItemData item)
    {
        IsVisible = true;
        GivesExperienceToo = item.GivesExperienceToo;
        RewardSprite = iconProvider.GetRouletteItemIcon(item.Description, item.Ability);
        if (item.Description.Type == RouletteItemType.Ability)
            Show(AbilityToDescriptionConverter.NameOf(item.Ability));
        else
            UpdateRewardCount(item.Description.Count);
    }

    public void UpdateRewardCount(int count) => Show($"+{count.ToCommaString()}");

    protected override void Build(UiRect root)
    {
        plate = root.AddPicture("wheel/plate").Anchor(Alignment.Centre, 0, 0, 0, 190).ShowIf(() => IsVisible).Rect;
        plate.Object.Add(new HorizontalGroup { Padding = new Margins(48, 20, 64, 28), Spacing = 24, Alignment = Alignment.Centre });
        plate.Object.Add(new SizeFitter { Width = SizeFit.Preferred });
        var icon = plate.AddPicture(() => RewardSprite).PreferredSize(136).Rect;
        icon.AddIcon("currency/experience", 125, 103, 68).ShowIf(() => GivesExperienceToo);
        plate.AddText(() => RewardText, Theme.Title);
    }

    void Show(string text)
    {
        RewardText = text;
        MakeBindReadyAndRebindAll();
        plate.PopUp();
    }
}
