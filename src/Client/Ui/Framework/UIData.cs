namespace Game.UI.Base.Other;

/// <summary>The base of what a view is opened with.</summary>
public abstract class UIData;
