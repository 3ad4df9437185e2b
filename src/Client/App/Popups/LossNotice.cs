using Platform;

namespace Game;

/// <summary>Tells the player what damage to the game's own files has cost; the same only once in a run of the program.</summary>
static class LossNotice
{
    static FileLoss told;

    public static void Reset() => told = FileLoss.None;

    public static void Show(FileLoss loss)
    {
        if (loss <= told)
            return;

        told = loss;
        var text = loss == FileLoss.LastChange ? ScriptLocalization.FileRestored_Text : ScriptLocalization.FileLost_Text;
        FrameLoop.Post(() => ServicePopupComponent.Inform(text));
    }
}
