namespace Game.UI.Base.Other;

/// <summary>The kind of a view, as its template sets it.</summary>
public enum WindowType { None = 0, FullScreen = 1, Popup = 2, Overlay = 3 }

/// <summary>The view hides no other, is hidden by none and does not count as an open window.</summary>
public interface IUIOverlay;

/// <summary>The view fills the screen. A popup that does hides the popup below it.</summary>
public interface IUIFullScreen;
