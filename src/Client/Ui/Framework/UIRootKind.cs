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
