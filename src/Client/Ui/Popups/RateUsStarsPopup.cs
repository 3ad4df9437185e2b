using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class RateUsStarsPopupData : UIData;

/// <summary>How the player likes the game, in stars. So far <see cref="RateUsController"/> asks with the platform's own question instead.</summary>
public sealed class RateUsStarsPopup : UIView<RateUsStarsPopupData>
{
    const int MostStars = 5;

    public int CurrentRate { get; private set => Change(ref field, value); } = 1;

    public void OnRateClick(int number) => CurrentRate = number;

    protected override void Build(UiRect root)
    {
        var popup = root.AddPopup(() => ScriptLocalization.SettingsWindow_RateUs);
        popup.Body.AddPaper(() => ScriptLocalization.RateUs_Title);

        var stars = popup.Body.AddRow(20, Alignment.Centre).PreferredSize(height: 140);
        for (var number = 1; number <= MostStars; number++)
        {
            var rate = number;
            var star = stars.AddPicture("competition/points").PreferredSize(124, 124).MuteIf(() => rate > CurrentRate);
            star.OnTap(() => OnRateClick(rate)).Named($"Star{rate}");
        }

        popup.Body.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.RateUs_Button, CloseSelf);
    }
}
