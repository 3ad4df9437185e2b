using System.Runtime.CompilerServices;
using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Views;

/// <summary>The lines of which lists of settings are made: a picture, a name, and at the right end what changes it.</summary>
static class SettingRows
{
    public const float ControlWidth = 340, ControlHeight = 100;

    public static UiRect AddSettingRow(
        this UiRect column, string icon, Func<string?> name, float height = 140, [CallerArgumentExpression(nameof(name))] string code = "")
    {
        var row = column.AddPart("Setting").AsListRow(height: height);
        row.AddPicture(icon).PreferredSize(height - 40, height - 40).KeepsAspect = true;
        row.AddRowTitle(name, code: code);
        return row;
    }

    public static Toggle AddSettingSwitch(this UiRect row, Func<bool> value, Action<bool> set, [CallerArgumentExpression(nameof(value))] string code = "")
    {
        var toggle = row.AddSwitch().Named("Switch").PreferredSize(156, 88).BindTwoWay(value, set, code);
        toggle.Tapped.Wire(_ => UiSound.Play(AudioId.Click_switch));
        return toggle;
    }

    public static ButtonColored AddSettingButton(
        this UiRect row, Func<string?> text, Action onClick, [CallerArgumentExpression(nameof(text))] string code = "") =>
        row.AddButton(EButtonColor.Blue, text, onClick, style: Theme.Number, code: code).PreferredSize(ControlWidth, ControlHeight);

    /// <summary>One of several buttons, of which the chosen one is green.</summary>
    public static ButtonColored AddChoice(this UiRect row, UIView view, Func<string> text, Func<bool> isChosen, Action choose)
    {
        var button = row.AddButton(EButtonColor.Gray, text, OnClick, sound: AudioId.Click_switch);
        return button.Bind(new ButtonColoredBooleanStateBinder { Button = button, True = EButtonColor.Green, False = EButtonColor.Gray }, () => isChosen());

        void OnClick()
        {
            choose();
            view.RebindAll();
        }
    }

    public static void AddFrameRates(this UiRect row, UIView view, Func<FrameRateController> rates, float width, float height, Action? chosen = null)
    {
        foreach (var rate in (FrameRateLevel[])[FrameRateLevel.Framerate30, FrameRateLevel.Framerate60])
            row.AddChoice(view, () => $"{(int)rate}", () => rates().DefaultFrameRateLevel == rate, () => Choose(rate)).PreferredSize(width, height);

        void Choose(FrameRateLevel rate)
        {
            rates().DefaultFrameRateLevel = rate;
            chosen?.Invoke();
        }
    }
}
