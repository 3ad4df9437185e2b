namespace Game.UI.Base.Other;

/// <summary>The layers of the interface. The objects of the layers bear these names.</summary>
public enum UIRootKind
{
    Menu = 0,
    Windows = 1,
    Popups = 2,
    HUDs = 3,
    TopWindows = 4,
    Overlay = 5,
    Undefined = 6,
    MenuWindows = 7,
}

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

public enum WindowType { None = 0, FullScreen = 1, Popup = 2, Overlay = 3 }

/// <summary>The view hides no other, is hidden by none and does not count as an open window.</summary>
public interface IUIOverlay;

/// <summary>A popup that hides those below it.</summary>
public interface IUIFullScreen;
