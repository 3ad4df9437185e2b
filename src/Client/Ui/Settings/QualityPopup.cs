using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class QualityPopupData : UIData
{
    /// <summary>Runs after each choice.</summary>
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
        var body = root.AddPopup(() => ScriptLocalization.SettingsWindow_Graphics, emblem: "settings/picture").Body;
        var levels = body.AddRow(16, Alignment.Centre);
        foreach (var level in Enum.GetValues<QualityLevel>())
            levels.AddChoice(this, () => GetLocalizedText(level), () => quality.Level == level, () => Choose(level)).PreferredSize(280, Buttons.Height);

        body.AddHeading(() => ScriptLocalization.SettingsWindow_FrameRate);
        body.AddRow(16, Alignment.Centre).AddFrameRates(this, () => frameRate, 280, Buttons.Height, () => Data?.Action?.Invoke());
    }

    void Choose(QualityLevel level)
    {
        quality.Level = level;
        Data?.Action?.Invoke();
    }
}
