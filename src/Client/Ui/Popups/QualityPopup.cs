using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class QualityPopupData : UIData
{
    /// <summary>Runs after the level has been chosen.</summary>
    public Action? Action;
}

/// <summary>The quality of the picture and the frame rate. A choice takes effect at once.</summary>
public sealed class QualityPopup : UIView<QualityPopupData>
{
    [Inject] readonly QualityController quality = null!;
    [Inject] readonly FrameRateController frameRate = null!;

    public static string GetLocalizedText(QualityLevel level) => level switch
    {
        QualityLevel.Low => ScriptLocalization.SettingsGraphicsLow,
        QualityLevel.Medium => ScriptLocalization.SettingsGraphicsMedium,
        QualityLevel.High => ScriptLocalization.SettingsGraphicsHigh,
        _ => "",
    };

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.SettingsWindow_Graphics, emblem: "menu/settings").Body;
        var levels = body.AddRow(16, Alignment.Centre);
        foreach (var level in Enum.GetValues<QualityLevel>())
            AddChoice(levels, () => GetLocalizedText(level), () => quality.Level == level, () => Choose(level));

        body.AddHeading(() => ScriptLocalization.SettingsWindow_FrameRate);
        var rates = body.AddRow(16, Alignment.Centre);
        foreach (var rate in (FrameRateLevel[])[FrameRateLevel.Framerate30, FrameRateLevel.Framerate60])
            AddChoice(rates, () => $"{(int)rate}", () => frameRate.DefaultFrameRateLevel == rate, () => frameRate.DefaultFrameRateLevel = rate);
    }

    void Choose(QualityLevel level)
    {
        quality.Level = level;
        Data?.Action?.Invoke();
    }

    void AddChoice(UiRect row, Func<string> text, Func<bool> isChosen, Action choose)
    {
        var button = row.AddButton(EButtonColor.Gray, text, OnClick, sound: AudioId.Click_switch).PreferredSize(280, Buttons.Height);
        button.Bind(() => isChosen() ? EButtonColor.Green : EButtonColor.Gray, button.SetButtonColor);

        void OnClick()
        {
            choose();
            RebindAll();
        }
    }
}
