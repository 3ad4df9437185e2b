using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Base.Other;

/// <summary>Which layers to close.</summary>
[Flags]
public enum UICloseParams
{
    Menu = 1,
    MenuWindows = 2,
    Windows = 4,
    Popups = 8,
    HUDs = 16,
    TopWindows = 32,
    Overlay = 64,
    PopupAndWindow = 14,
    PopupAndWindowAndTopWindow = 46,
    EverythingButOverlay = 63,
    EVERYTHING = 127,
}

public static class UICloseParamsEx
{
    /// <summary>The roots of all layers that the flags name.</summary>
    public static List<Transform?> GetRoots(this UICloseParams flags, UIRoots roots) =>
        [.. Enum.GetValues<UICloseParams>().Where(layer => flags.HasFlag(layer)).Select(roots.GetRoot).Where(root => root != null)];
}
