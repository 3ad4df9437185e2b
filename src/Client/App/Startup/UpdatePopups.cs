using Platform;

namespace Game;

/// <summary>What the player is asked when the server knows of a newer game.</summary>
static class UpdatePopups
{
    /// <summary>The only way on is the store; closing the dialog brings it back.</summary>
    public static void ShowUpdateRequired(this NativePopupsController popups)
    {
        var popup = new NativePopupData(ScriptLocalization.update_up, ScriptLocalization.update_text) { OnDismissAction = popups.ShowUpdateRequired };
        popup.AddAction(ScriptLocalization.update, () =>
        {
            Device.Open(SettingsHelper.AndroidUpdateUrl);
            FrameLoop.Quit();
        });
        popups.ShowNativePopup(popup);
    }

    /// <summary>Completes with any answer.</summary>
    public static Task ShowUpdateRecommended(this NativePopupsController popups)
    {
        var answered = new TaskCompletionSource();
        var popup = new NativePopupData(ScriptLocalization.update_up, ScriptLocalization.update_text2) { OnDismissAction = answered.SetResult };
        popup.AddAction(ScriptLocalization.update, () =>
        {
            Device.Open(SettingsHelper.AndroidUpdateUrl);
            answered.SetResult();
        });
        popup.AddAction(ScriptLocalization.Cancel, answered.SetResult);
        popups.ShowNativePopup(popup);
        return answered.Task;
    }
}
