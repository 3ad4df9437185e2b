using Game.UI.Base.Components;

namespace Game.UI.Base.Other;

/// <summary>How a view is opened. Each call returns the view's place in the history; none when the interface has ended.</summary>
public interface IUIInfo
{
    UIHistoryItem? Open();

    /// <summary>Puts the view below the open ones that it would cover; it shows when they have closed.</summary>
    UIHistoryItem? InsertInHistory();

    UIHistoryItem? InsertInHistory(int index);

    /// <summary>Opens when the given view has closed.</summary>
    UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item);
}

public interface IUIInfo<out TView> : IUIInfo where TView : UIView
{
    /// <summary>The open view, or none.</summary>
    TView? View { get; }
}

public interface IUIInfo<out TView, in TData> : IUIInfo<TView> where TView : UIView where TData : UIData
{
    UIHistoryItem? Open(TData? data, Action<TView>? callback = null);
    UIHistoryItem? InsertInHistory(TData? data);
    UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item, TData? data);
}
