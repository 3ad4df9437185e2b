using Platform;

namespace Game;

/// <summary>Shows dialogs of the system, one after another. One counts as closed before its answer is carried out.</summary>
public sealed class NativePopupsController : Controller
{
    readonly Queue<NativePopupData> queue = new();
    Dialog? activePopup;

    public void ShowNativePopup(NativePopupData? request)
    {
        Log.Write(LogType.Log, "######## NativePopupsController.ShowNativePopup TRY");
        if (Lifetime.IsTerminated)
            return;

        if (request != null)
            queue.Enqueue(request);
        ShowNext();
    }

    /// <summary>Else the next run would ask the same question a second time.</summary>
    protected override void OnDispose()
    {
        if (activePopup != null)
            Dialogs.Withdraw(activePopup);
    }

    void ShowNext()
    {
        if (activePopup != null || !queue.TryDequeue(out var request))
            return;

        Log.Write(LogType.Log, "######## NativePopupsController.ShowNativePopup SHOW");
        activePopup = Dialogs.Show(request.PopupTitle, request.PopupContent, () => Answered(request.OnDismissAction),
            [.. request.Actions.Select(button => (button.ButtonTitle, (Action?)(() => Answered(button.ButtonAction))))]);
    }

    void Answered(Action? action)
    {
        if (Lifetime.IsTerminated)
            return;

        activePopup = null;
        action?.Invoke();
        ShowNext();
    }
}
