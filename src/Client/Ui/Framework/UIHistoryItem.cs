using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Base.Other;

/// <summary>A view that was opened, with all that is needed to show it again when what covers it has closed.</summary>
public sealed class UIHistoryItem(UIInfo info, UIData? data, Lifetime.Definition definition, Action<UIView>? onOpen)
{
    public UIInfo Info => info;
    public UIData? Data => data;

    /// <summary>Lasts as long as the view is in the history.</summary>
    public Lifetime.Definition Definition => definition;

    public Lifetime Lifetime => definition.Lifetime;

    /// <summary>Lasts as long as the view is shown; a new one each time.</summary>
    public Lifetime.Definition? ActiveViewDefinition { get; set; }

    /// <summary>The last instance, which may be destroyed.</summary>
    public UIView? View { get; set; }

    /// <summary>The opener's callback; called at each showing.</summary>
    public Action<UIView>? OnOpen => onOpen;

    /// <summary>Shows the view and then calls back.</summary>
    public Action<Action>? OpenAction { get; set; }

    /// <summary>Its view is open and has not begun to close.</summary>
    public bool HaveView => View.Live() is { HasContent: true };

    /// <summary>Its view is loading, open or closing.</summary>
    public bool IsActive => ActiveViewDefinition is { IsTerminated: false };

    public bool IsWindow => info.RootKind is UIRootKind.Windows or UIRootKind.MenuWindows or UIRootKind.TopWindows;
    public bool IsPopUp => info.RootKind == UIRootKind.Popups;
    public Type ViewType => info.Type;

    public void Close() => definition.Terminate();
    public void Hide() => ActiveViewDefinition?.Terminate();

    /// <summary>Opens another view once this one has closed.</summary>
    public UIHistoryItem? ThenOpen<TView, TData>(IUIInfo<TView, TData> next, TData? data) where TView : UIView where TData : UIData =>
        next.InsertInHistoryAfter(this, data);

    /// <summary>
    /// Whether showing this view hides the other: views hide those on their own layer and on those in front of it. Popups hide
    /// popups only when they fill the screen, and overlays take no part.
    /// </summary>
    public bool IsClosingOther(UIHistoryItem other)
    {
        if (Is<IUIOverlay>() || other.Is<IUIOverlay>())
            return false;
        if (other.Info.Root == info.Root && IsPopUp)
            return Is<IUIFullScreen>();
        return other.Info.Root!.Index >= info.Root!.Index;
    }

    /// <summary>Whether the view's class is a <typeparamref name="T"/>.</summary>
    public bool Is<T>() => typeof(T).IsAssignableFrom(ViewType);
}
