using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Base.Controllers;

/// <param name="hasOpenWindows">Whether windows are open after the change.</param>
/// <param name="uIRootKind">The kind of the view that caused it.</param>
public readonly record struct WindowChangeParams(bool hasOpenWindows, UIRootKind uIRootKind);

/// <summary>Counts the views that are open as windows; overlays do not count. An open window pauses a battle.</summary>
public sealed class UIOpenWindowsHandler : Controller
{
    readonly List<UIHistoryItem> openWindows = [];
    Signal<WindowChangeParams> onActiveWindowsChanged = null!;
    Signal onOpen = null!, onClose = null!, onOpenComplete = null!;

    /// <summary>In the order in which they opened.</summary>
    public IReadOnlyList<UIHistoryItem> OpenWindows => openWindows;

    public int Counter => openWindows.Count;
    public bool HasOpenWindows => Counter > 0;

    /// <summary>There are windows where there were none, or none any more.</summary>
    public ISignalSubsribe<WindowChangeParams> OnActiveWindowsChanged => onActiveWindowsChanged;

    /// <summary>A first window opens.</summary>
    public ISignalSubsribe OnOpen => onOpen;

    /// <summary>A view of any kind has left the history.</summary>
    public ISignalSubsribe OnClose => onClose;

    /// <summary>The opening animation of a view is over.</summary>
    public ISignalSubsribe OnOpenComplete => onOpenComplete;

    public bool HasOpenWindowsOfType<T>() => openWindows.Exists(item => item.Is<T>());
    public bool HasOpenWindowsOfWindowType(WindowType type) => openWindows.Exists(item => item.View.Live()?.WindowType == type);

    public void HandleOpen(UIHistoryItem item)
    {
        if (item.Is<IUIOverlay>())
            return;

        var isFirst = !HasOpenWindows;
        if (isFirst)
            onOpen.Fire();
        openWindows.Add(item);
        if (isFirst)
            onActiveWindowsChanged.Fire(new(hasOpenWindows: true, item.Info.RootKind));
    }

    public void HandleClose(UIHistoryItem item)
    {
        if (item.Is<IUIOverlay>() || !openWindows.Remove(item))
            return;
        if (!HasOpenWindows)
            onActiveWindowsChanged.Fire(new(hasOpenWindows: false, item.Info.RootKind));
    }

    public void HandleHistoryClose(UIHistoryItem item) => onClose.Fire();
    public void HandleOpenEnd(UIHistoryItem item) => onOpenComplete.Fire();

    // The window manager, which starts later, may report from its own start on.
    protected override void OnPreinitialize()
    {
        onActiveWindowsChanged = new(Lifetime);
        onOpen = new(Lifetime);
        onClose = new(Lifetime);
        onOpenComplete = new(Lifetime);
    }
}
