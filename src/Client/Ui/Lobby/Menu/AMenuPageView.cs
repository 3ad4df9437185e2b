namespace Game.UI.Views;

public enum MenuPageType { Bank = 0, Hero = 1, Stage = 2, Talents = 3, Clan = 4 }

/// <summary>
/// A page of the main menu. It is bound from the menu's opening on, as it can be seen while the pages move; it is open only while it is the
/// current one.
/// </summary>
public abstract class AMenuPageView : APropertyBindableBehaviour
{
    Lifetime? windowLifetime;
    Lifetime.Definition? definition;
    Action? onStart;
    bool hasStarted;

    public abstract MenuPageType PageType { get; }
    public int PageIndex { get; private set; }
    public bool IsInitialised => windowLifetime != null;
    public bool IsOpened { get; private set; }

    /// <summary>Ends when the page closes; while the page is not open, this is the menu's own lifetime.</summary>
    public Lifetime Lifetime => definition is { IsTerminated: false } ? definition.Lifetime : windowLifetime!;

    /// <param name="startAction">Runs when the page has started, or at once if it has.</param>
    public void Init(Lifetime lifetime, int pageIndex, Action? startAction)
    {
        windowLifetime = lifetime;
        PageIndex = pageIndex;
        onStart = startAction;
        OnInitialize();
        MakeBindReadyAndRebindAll();
        if (hasStarted)
            onStart?.Invoke();
    }

    public void Open()
    {
        definition = windowLifetime!.DefineNested();
        IsOpened = true;
        OnOpen();
        OnUpdateView();
    }

    public void Close()
    {
        IsOpened = false;
        OnClose();
        definition?.Terminate();
    }

    public void UpdateView() => OnUpdateView();

    /// <summary>Called once with each opening of the menu.</summary>
    protected virtual void OnInitialize() { }

    protected virtual void OnOpen() { }

    /// <summary>Called after each opening, and when a window above has closed.</summary>
    protected virtual void OnUpdateView() { }

    protected virtual void OnClose() { }

    protected override void OnStart()
    {
        hasStarted = true;
        onStart?.Invoke();
    }
}
