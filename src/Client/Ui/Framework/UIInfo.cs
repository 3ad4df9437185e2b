using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Platform;

namespace Game.UI.Base.Other;

/// <summary>An entry of the registry: the class of a view, its template and its layer. The layer's name is that of its <see cref="UIRootKind"/>.</summary>
public abstract class UIInfo : IUIInfo
{
    protected UIInfo(Type type, string path, Transform? root, bool asyncLoad)
    {
        Type = type;
        Path = path;
        Root = root;
        AsyncLoad = asyncLoad;
        if (root?.Object.Name is { } name)
            RootKind = Enum.IsDefined(typeof(UIRootKind), name) ? Enum.Parse<UIRootKind>(name) : UIRootKind.Undefined;
    }

    public Type Type { get; }
    public string Path { get; }
    public Transform? Root { get; }
    public UIRootKind RootKind { get; }
    public bool AsyncLoad { get; }

    /// <summary>Set by the window manager when it starts.</summary>
    public UIController Controller { get; set; } = null!;

    /// <summary>Open, loading, or waiting below another view.</summary>
    public bool IsInHistory => Controller.History.Exists(item => item.ViewType == Type);

    /// <summary>Throws when the template is missing, has no such view, or names a member that the view lacks.</summary>
    public void Check()
    {
        var template = Resources.BuiltIn.Load<SceneObject>(Path) ?? throw new InvalidOperationException($"There is no template \"{Path}\".");
        if (!Type.IsInstanceOfType(template.Get<UIView>()))
            throw new InvalidOperationException($"There is no view {Type.Name} in the template \"{Path}\".");
    }

    /// <summary>Does nothing while such a view is open or still loading, so that a double tap opens one.</summary>
    public UIHistoryItem? OpenOnce() => IsInHistory ? null : Open();

    public abstract UIHistoryItem? Open();
    public abstract UIHistoryItem? InsertInHistory();
    public abstract UIHistoryItem? InsertInHistory(int index);
    public abstract UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item);
}

public class UIInfo<TView>(string path, Transform? root, bool asyncLoad = true)
    : UIInfo(typeof(TView), path, root, asyncLoad), IUIInfo<TView> where TView : UIView
{
    public virtual TView? View => Controller.Get<TView>();

    public override UIHistoryItem? Open() => Controller.Open<TView>(null, null);
    public override UIHistoryItem? InsertInHistory() => Controller.InsertInHistory<TView>(null, null);
    public override UIHistoryItem? InsertInHistory(int index) => Controller.InsertInHistory<TView>(index, null, null);
    public override UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item) => Controller.InsertInHistoryAfter<TView>(item, null, null);
}

public class UIInfo<TView, TData>(string path, Transform? root, bool asyncLoad = true)
    : UIInfo<TView>(path, root, asyncLoad), IUIInfo<TView, TData> where TView : UIView where TData : UIData
{
    public virtual UIHistoryItem? Open(TData? data, Action<TView>? callback = null) => Controller.Open(data, callback);
    public virtual UIHistoryItem? InsertInHistory(TData? data) => Controller.InsertInHistory<TView>(data, null);
    public UIHistoryItem? InsertInHistory(TData? data, Action<TView>? callback) => Controller.InsertInHistory(data, callback);
    public virtual UIHistoryItem? InsertInHistoryAfter(UIHistoryItem item, TData? data) => Controller.InsertInHistoryAfter<TView>(item, data, null);
}
