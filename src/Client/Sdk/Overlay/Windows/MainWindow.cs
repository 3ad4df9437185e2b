using Platform;

namespace PellucorSDK;

public interface IMainWindow : IWindow
{
    UiEvent SettingsButtonClickEvent { get; }
    UiEvent SignOutButtonClickEvent { get; }

    // Both fire with the id of the application.
    UiEvent<short> OpenAppButtonClickEvent { get; }
    UiEvent<short> InstallButtonClickEvent { get; }

    void AddToMyApps(UserApplicationData app, ApplicationType appType);
    void AddToOtherApps(UserApplicationData app, ApplicationType appType);
}

/// <summary>The home of a player who is signed in: this game first, then the maker's others.</summary>
public sealed class MainWindow : Window, IMainWindow
{
    ObjectPool<ApplicationView> applications = null!;
    UiRect myGames = null!, otherGames = null!;

    public UiEvent SettingsButtonClickEvent { get; } = new();
    public UiEvent SignOutButtonClickEvent { get; } = new();
    public UiEvent<short> OpenAppButtonClickEvent { get; } = new();
    public UiEvent<short> InstallButtonClickEvent { get; } = new();

    public override void Open()
    {
        base.Open();
        applications.FreeAll();
        otherGames.Object.Active = false;
    }

    public void AddToMyApps(UserApplicationData app, ApplicationType appType) => applications.GetFreeOrCreateNew(myGames).SetAppData(app, appType);

    public void AddToOtherApps(UserApplicationData app, ApplicationType appType)
    {
        otherGames.Object.Active = true;
        applications.GetFreeOrCreateNew(otherGames).SetAppData(app, appType);
    }

    protected internal override void Build(UiRect root)
    {
        var list = root.AddPage("games", Alignment.Top).AddCells();
        myGames = list.AddColumn(OverlayLook.Gap);
        myGames.AddTerm("Main.Title", OverlayLook.Title, Alignment.Left).PreferredSize(height: 84);
        otherGames = list.AddColumn(OverlayLook.Gap);
        otherGames.AddTerm("Main.Other", OverlayLook.Body, Alignment.BottomLeft).PreferredSize(height: 64);
        applications = OverlayLook.Pool<ApplicationView>(ApplicationView.Build, view =>
        {
            view.SettingsButtonClickEvent.Wire(SettingsButtonClickEvent.Raise);
            view.SignOutButtonClickEvent.Wire(SignOutButtonClickEvent.Raise);
            view.OpenAppButtonClickEvent.Wire(OpenAppButtonClickEvent.Raise);
            view.InstallButtonClickEvent.Wire(InstallButtonClickEvent.Raise);
        });
    }
}

public sealed class MainWindowState : BaseWindowState
{
    List<UserApplicationData> applications = [];

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        var account = Service.Account!.InternalAccount;
        applications = account.applications ?? [];
        UpdateEmail(account.email);
        OpenWindow<IMainWindow>(ViewNames.MAIN_WINDOW, OnOpened);
    }

    void OnOpened(IMainWindow window)
    {
        Listen(window.SettingsButtonClickEvent, () => Overlay.Transition(new SettingsWindowState()));
        Listen(window.SignOutButtonClickEvent, () => Overlay.Transition(new SignOutWindowState()));
        Listen(window.OpenAppButtonClickEvent, OpenApp);
        Listen(window.InstallButtonClickEvent, OpenApp);

        if (applications.Find(app => app.id == Service.ApplicationId) is { } current)
            window.AddToMyApps(current, ApplicationType.Current);
        foreach (var app in applications.Where(app => app.id != Service.ApplicationId))
        {
            var type = Service.UserAppsService.IsAppInstalled(app) ? ApplicationType.Installed : ApplicationType.NotInstalled;
            if (app.isRegistered)
                window.AddToMyApps(app, type);
            else
                window.AddToOtherApps(app, type);
        }
    }

    void OpenApp(short id) => Service.UserAppsService.OpenApp(applications.First(app => app.id == id));
}
