using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>How long each step of this run's start took.</summary>
public sealed class TimeReportWindow : UIView, IUIFullScreen
{
    [Inject] readonly UIConfig uiConfig = null!;

    public void ReturnToConsoleSettings()
    {
        CloseSelf();
        uiConfig.ConsoleSettingsWindow.OpenOnce();
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.Console_Times, EButtonColor.Gray, "settings/speed");

        // The report's own green is too dark for this ground.
        frame.Body.AddScrollColumn()
            .AddText(() => TimeTracker.Message(rich: true).Replace("=green>", "=#96ebaf>"), Theme.Note, Alignment.TopLeft).Options = TextOptions.Wraps;
        frame.Footer.AddButton(EButtonColor.Blue, () => ScriptLocalization.Console_Title, ReturnToConsoleSettings, "glyph/cog");
    }
}
