using Game.Controllers.States;
using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>The first window of the developer console: the switches of the cheats, and the ways to the log and the times of the start.</summary>
public sealed class ConsoleSettingsWindow : UIView, IUIFullScreen
{
    [Inject] readonly Game game = null!;
    [Inject] readonly CheatSettingModel model = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly ToastController toasts = null!;

    public bool IsDebug => game.IsDebug;

    public void OnConsoleClick() => GoTo(uiConfig.ConsoleWindow);
    public void OnTimeReportWindowClick() => GoTo(uiConfig.TimeReportWindow);

    public void OnReplayClick()
    {
        if (SavedBattles.LoadLatest() is not { } battle)
        {
            toasts.Show(ScriptLocalization.Console_NoReplay);
            return;
        }

        CloseSelf();
        session.Snapshot = battle;
        stateManager.SetState(GameState.PlaySnapshot, usePreloader: true);
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.Console_Title, EButtonColor.Gray, "console/terminal");
        frame.Header.AddText(() => $"Tolvane {SettingsHelper.GetBuildVersion()}", Theme.Label, Alignment.Left);

        var column = frame.Body.AddScrollColumn(spacing: 14);
        column.AddSettingRow("menu/quests", () => ScriptLocalization.Console_Log).AddSettingButton(() => ScriptLocalization.Console_Open, OnConsoleClick);
        column.AddSettingRow("settings/speed", () => ScriptLocalization.Console_Times)
            .AddSettingButton(() => ScriptLocalization.Console_Open, OnTimeReportWindowClick);
        var sending = column.AddSettingRow("menu/mail", () => ScriptLocalization.Console_SendLog).ShowIf(() => SettingsHelper.LogUploadToken != "");
        sending.AddSettingButton(() => ScriptLocalization.Console_Send, sending.Object.Add<SendLogsComponent>().Send);
        column.AddSettingRow("settings/picture", () => ScriptLocalization.SettingsWindow_FrameRate)
            .AddSettingSwitch(() => model.FPSEnabled, on => model.FPSEnabled = on);

        var cheats = column.AddColumn(14).ShowIf(() => IsDebug);
        cheats.AddHeading(() => ScriptLocalization.Console_Cheats);
        cheats.AddSettingRow("settings/wand", () => ScriptLocalization.Console_MenuCheats)
            .AddSettingSwitch(() => model.MenuCheatsEnabled, on => model.MenuCheatsEnabled = on);
        cheats.AddSettingRow("menu/play", () => ScriptLocalization.Console_BattleCheats)
            .AddSettingSwitch(() => model.BattleCheatsEnabled, on => model.BattleCheatsEnabled = on);
        cheats.AddSettingRow("menu/play", () => ScriptLocalization.Console_Replay).AddSettingButton(() => ScriptLocalization.Console_Open, OnReplayClick);
        cheats.AddSettingRow("profile/target", () => ScriptLocalization.Console_Colliders)
            .AddSettingSwitch(() => model.BattleCollidersEnabled, on => model.BattleCollidersEnabled = on);
        cheats.AddSettingRow("talent/strength", () => ScriptLocalization.Console_Damage)
            .AddSettingSwitch(() => model.BattleDamageStatisticsEnabled, on => model.BattleDamageStatisticsEnabled = on);
    }

    void GoTo(IUIInfo next)
    {
        CloseSelf();
        next.Open();
    }
}
