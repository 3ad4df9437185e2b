using Game.Net;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Platform;
using Shared.Protocol.Lobby;

namespace Game.UI;

/// <summary>
/// Asks the player to rate the game, after a calendar reward from the second day on and when all windows are closed. It asks once in a run,
/// and never again after the player has rated or declined.
/// </summary>
public sealed class RateUsController : Controller
{
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIController uiController = null!;
    [Inject] readonly UIOpenWindowsHandler windows = null!;
    [Inject] readonly NativePopupsController popups = null!;

    Lifetime.Definition? wait;

    public PersistenceValueSubscriber<bool> PopupWasShown { get; private set; } = null!;
    public bool WasShownInSession { get; private set; }

    static string StoreUrl => Device.Kind == DeviceKind.Apple ? SettingsHelper.iOSRateUrl : SettingsHelper.AndroidRateUrl;

    public void TryToShow()
    {
        Log.Write(LogType.Log, $"RateUsController.TryToShow: was shown {PopupWasShown.Current}, {WasShownInSession}");

        // A game that is in no store can't be rated.
        if (PopupWasShown.Current || WasShownInSession || wait != null || StoreUrl == "")
            return;

        wait = Lifetime.DefineNested();
        windows.OnClose.Subscribe(wait.Lifetime, OnWindowClose);
    }

    protected override void OnInitialize()
    {
        PopupWasShown = new(Lifetime, persistence[nameof(RateUsController)][nameof(PopupWasShown)], defaultValue: false);
        Log.Write(LogType.Log, $"RateUsController.OnInitialize: shown {PopupWasShown.Current}");
        if (PopupWasShown.Current)
            return;

        rpc.SubscribeOnResponse<CalendarRewardClaimAllResponse, CalendarRewardClaimAllRequest>(Lifetime, (_, _) => TryToShow());
        rpc.SubscribeOnResponse<CalendarRewardClaimResponse, CalendarRewardClaimRequest>(Lifetime, (_, request) =>
        {
            Log.Write(LogType.Log, $"RateUsController.OnCalendarClaim: day {request.DayNumber}");
            if (request.DayNumber > 1)
                TryToShow();
        });
    }

    void OnWindowClose()
    {
        // A window that waited behind the closed one has no view yet.
        var hasWindows = uiController.History.Exists(item => !item.Is<IUIOverlay>());
        Log.Write(LogType.Log, $"RateUsController.OnWindowClose: was shown {WasShownInSession}, has open windows {hasWindows}");
        if (hasWindows)
            return;

        WasShownInSession = true;
        wait!.Terminate();
        ShowRateUsPopup();
    }

    void ShowRateUsPopup()
    {
        Log.Write(LogType.Log, "ShowRateUsPopup try show");
        var dialog = new NativePopupData(ScriptLocalization.SettingsWindow_RateUs, ScriptLocalization.RateUs_Title);
        dialog.AddAction(ScriptLocalization.RateUs_Button, () =>
        {
            PopupWasShown.Current = true;
            Device.Open(StoreUrl);
        });
        dialog.AddAction(ScriptLocalization.ForcedUpdatePopup_Later, null);
        dialog.AddAction(ScriptLocalization.Cancel, () => PopupWasShown.Current = true);
        popups.ShowNativePopup(dialog);
    }
}
