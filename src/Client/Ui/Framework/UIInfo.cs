using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI.Base.Other;

/// <summary>The base of what a view is opened with.</summary>
public abstract class UIData;

/// <summary>How a view is opened. Each call returns the view's place in the history; none when the interface has ended.</summary>
public interface IUIInfo
{
    UIHistoryItem? Open();

    /// <summary>Waits below the views that it would cover.</summary>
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

/// <summary>An entry of the registry: the class of a view, its template and its layer, which tells its kind by its name.</summary>
public abstract class UIInfo : IUIInfo
{
    protected UIInfo(Type type, string path, Transform? root, bool asyncLoad)
    {
        (Type, Path, Root, AsyncLoad) = (type, path, root, asyncLoad);
        if (root != null) RootKind = Enum.IsDefined(typeof(UIRootKind), root.Object.Name) ? root.Object.Name.ToEnum<UIRootKind>() : UIRootKind.Undefined;
    }

    public Type Type { get; }
    public string Path { get; }
    public Transform? Root { get; }
    public UIRootKind RootKind { get; }
    public bool AsyncLoad { get; }

    /// <summary>Set by the window manager when it starts.</summary>
    public UIController Controller { get; set; } = null!;

    public abstract UIHistoryItem? Open();
    public abstract UIHistoryItem? InsertInHistory();
    public abstract UIHistoryItem? InsertInHistory(int index);
    public abstract UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item);

    /// <summary>The same with data whose class the caller does not know.</summary>
    public abstract UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item, UIData? data);
}

public class UIInfo<TView>(string path, Transform? root, bool asyncLoad = true) : UIInfo(typeof(TView), path, root, asyncLoad), IUIInfo<TView> where TView : UIView
{
    public virtual TView? View => Controller.Get<TView>();

    public override UIHistoryItem? Open() => Controller.Open<TView>(null, null);
    public override UIHistoryItem? InsertInHistory() => Controller.InsertInHistory<TView>(null, null);
    public override UIHistoryItem? InsertInHistory(int index) => Controller.InsertInHistory<TView>(index, null, null);
    public override UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item) => Controller.InsertInHistoryAfter<TView>(item, null, null);
    public override UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item, UIData? data) => Controller.InsertInHistoryAfter<TView>(item, data, null);
}

public class UIInfo<TView, TData>(string path, Transform? root, bool asyncLoad = true) : UIInfo<TView>(path, root, asyncLoad), IUIInfo<TView, TData>
    where TView : UIView where TData : UIData
{
    public virtual UIHistoryItem? Open(TData? data, Action<TView>? callback = null) => Controller.Open(data, callback);
    public virtual UIHistoryItem? InsertInHistory(TData? data) => Controller.InsertInHistory<TView>(data, null);
    public UIHistoryItem? InsertInHistory(TData? data, Action<TView>? callback) => Controller.InsertInHistory(data, callback);
    public virtual UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item, TData? data) => Controller.InsertInHistoryAfter<TView>(item, data, null);
}
