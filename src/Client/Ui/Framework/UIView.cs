using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Base.Components;

/// <summary>
/// The base of windows, popups, HUDs and overlays. Its content ends at the very beginning of closing or hiding, its own lifetime
/// after the closing animation. A view that another one covers is destroyed and later made anew from the same data.
/// </summary>
public abstract class UIView : APropertyBindableBehaviour
{
    [Inject] readonly UIController uiController = null!;
    [Inject] readonly Injector injector = null!;

    Lifetime.Definition viewDefinition = null!;
    Lifetime.Definition historyDefinition = null!;
    Lifetime.Definition currentDefinition = null!;
    Lifetime.Definition openAnimLifetime = null!;
    IUICloseDelayer? closeDelayer;
    bool spinnerActive;

    public WindowType WindowType { get; set; }
    public UIData? Data { get; set; }

    /// <summary>Ends when the view is gone. Subscriptions, timers and requests go here.</summary>
    public Lifetime Lifetime => viewDefinition.Lifetime;

    /// <summary>Ends when the view begins to close or to hide.</summary>
    public Lifetime ContentLifetime => currentDefinition.Lifetime;

    /// <summary>Whether the view shows that it waits for something.</summary>
    [Bindable]
    public bool SpinnerActive
    {
        get => spinnerActive;
        private set
        {
            spinnerActive = value;
            RaisePropertyChanged(nameof(SpinnerActive));
        }
    }

    /// <summary>Opened, and not yet begun to close or to hide.</summary>
    internal bool HasContent => currentDefinition is { IsTerminated: false };

    public void SetData(UIData? data) => Data = data;
    public void ActivateSpinner() => SpinnerActive = true;
    public void ResetSpinner() => SpinnerActive = false;

    /// <summary>Injects a cell or another part that was made after the view opened, with the parts inside it.</summary>
    public void InjectParts(SceneObject made) => injector?.InjectParts(made);

    /// <summary>A view above has closed: show the latest state.</summary>
    public virtual void UpdateView() { }

    /// <summary>The back key; the view closes unless it has something better to do.</summary>
    public virtual void OnBackPress() => CloseSelf();

    /// <summary>Opens the view inside lifetimes of its owner, usually the window manager.</summary>
    public void OpenInternal(Lifetime.Definition view, Lifetime.Definition history, UIData? data)
    {
        viewDefinition = view;
        historyDefinition = history;
        currentDefinition = Lifetime.DefineNested();
        openAnimLifetime = Lifetime.DefineNested();
        Data = data;

        if (Object.Get<UICloseSignalsComponent>() is { } buttons)
        {
            buttons.SubscribeOnBackClick(Lifetime, CloseSelf);
            buttons.SubscribeCloseClick(Lifetime, CloseAll);
        }

        Object.Get<UIWindowHudLinkerComponent>()?.Init(view, history, injector);

        closeDelayer = Object.Get<IUICloseDelayer>(Find.Children);
        if (closeDelayer != null)
        {
            closeDelayer.Init(Lifetime);
            closeDelayer.OnOpenComplete.Subscribe(openAnimLifetime.Lifetime, openAnimLifetime.Terminate);
        }

        ContentLifetime.AddAction(() => Guard.Run(OnClose, this));
        MakeBindReadyAndRebindAll();
        Guard.Run(OnOpen, this);
    }

    /// <summary>Closes or hides the view, with its animation, and then calls back.</summary>
    public void KillView(Action? callback = null)
    {
        if (!HasContent)
        {
            callback?.Invoke();
            return;
        }

        currentDefinition.Terminate();

        // A listener to the closing may have ended the view for good; then no animation is left to wait for.
        if (closeDelayer != null && !viewDefinition.IsTerminated)
            closeDelayer.BeginClose(Lifetime, End);
        else
            End();

        void End()
        {
            viewDefinition.Terminate();
            callback?.Invoke();
        }
    }

    /// <summary>Closes the view for good. A second call does not wait for the animation.</summary>
    public void CloseSelf() => KillView(historyDefinition.Terminate);

    /// <summary>Closes all windows and popups.</summary>
    public void CloseAll() => uiController.CloseAll(UICloseParams.PopupAndWindowAndTopWindow);

    /// <summary>Runs the action when the view begins to close or to hide.</summary>
    public void SubscribeOnClose(Action action) => ContentLifetime.AddAction(action);

    /// <summary>Runs the action when the opening animation is over; without one, when the view closes.</summary>
    public void SubscribeOnOpen(Action action) => openAnimLifetime.Lifetime.AddAction(action);

    /// <summary>Called when the view opens; its lifetimes and its data are set.</summary>
    protected virtual void OnOpen() { }

    /// <summary>The view begins to close or to hide.</summary>
    protected virtual void OnClose() { }
}

/// <summary>A view that is opened with data of its own kind.</summary>
public abstract class UIView<TData> : UIView where TData : UIData
{
    public new TData? Data => base.Data as TData;
}
