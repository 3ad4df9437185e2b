using Platform;

namespace PellucorSDK;

public interface ISettingsWindow : IWindow
{
    /// <summary>Fires with the type of the service.</summary>
    UiEvent<string> LinkServiceButtonClickEvent { get; }

    UiEvent<UserServiceData> UnlinkServiceButtonClickEvent { get; }

    void UpdateMyApp(UserApplicationData? myApp);

    /// <summary>Each supported service gets an entry for each of its linked accounts, or one that offers to link.</summary>
    void UpdateServices(List<UserServiceData> services, List<string> supportedServiceTypes);

    void AddService(UserServiceData service);
    void RemoveService(UserServiceData service);
    void StartLinkLoading(string serviceType);
    void FinishLinkLoading(string serviceType);
    void StartUnlinkLoading(UserServiceData service);
    void FinishUnlinkLoading(UserServiceData service);
}

/// <summary>The outside services by which the player also signs in.</summary>
public sealed class SettingsWindow : Window, ISettingsWindow
{
    readonly Dictionary<string, ObjectPool<ServiceButtonView>> pools = [];
    Label appTitle = null!;
    ApplicationIconView iconView = null!;
    UiRect container = null!;

    public UiEvent<string> LinkServiceButtonClickEvent { get; } = new();
    public UiEvent<UserServiceData> UnlinkServiceButtonClickEvent { get; } = new();

    public override void Open()
    {
        base.Open();
        foreach (var pool in pools.Values)
            pool.FreeAll();
    }

    public void UpdateMyApp(UserApplicationData? myApp)
    {
        appTitle.Text = myApp?.title ?? "";
        iconView.SetIconUrl(myApp?.iconUrl);
    }

    public void UpdateServices(List<UserServiceData> services, List<string> supportedServiceTypes)
    {
        foreach (var type in supportedServiceTypes.Where(pools.ContainsKey))
            foreach (var linked in services.Where(service => service.type == type).DefaultIfEmpty())
                pools[type].GetFreeOrCreateNew(container).UpdateService(linked);
    }

    public void AddService(UserServiceData service) => EntryOf(service.type, null)?.UpdateService(service);

    public void RemoveService(UserServiceData service)
    {
        if (EntryOf(service.type, service) is not { } entry)
            return;

        if (pools[service.type!].GetActiveObjectsCount() > 1)
            ObjectPool<ServiceButtonView>.FreeObject(entry);
        else
            entry.UpdateService(null);
    }

    public void StartLinkLoading(string serviceType) => EntryOf(serviceType, null)?.ShowLoader();
    public void FinishLinkLoading(string serviceType) => EntryOf(serviceType, null)?.HideLoader();
    public void StartUnlinkLoading(UserServiceData service) => EntryOf(service.type, service)?.ShowLoader();
    public void FinishUnlinkLoading(UserServiceData service) => EntryOf(service.type, service)?.HideLoader();

    protected internal override void Build(UiRect root)
    {
        var page = root.AddPage("links", Alignment.Top);
        var game = page.AddPart("Game").PreferredSize(height: ApplicationIconView.Size + 24);
        iconView = ApplicationIconView.Add(game);
        appTitle = game.AddName(OverlayLook.Title).Fill(left: ApplicationIconView.Size + 32);
        page.AddTerm("Settings.Title", OverlayLook.Body, Alignment.BottomLeft).PreferredSize(height: 56);
        container = page.AddCells();
        foreach (var (type, glyph) in AuthView.Services)
            pools[type] = OverlayLook.Pool<ServiceButtonView>((view, cell) => view.Build(cell, type, glyph), view =>
            {
                view.LinkButtonClickEvent.Wire(() => LinkServiceButtonClickEvent.Raise(type));
                view.UnlinkButtonClickEvent.Wire(UnlinkServiceButtonClickEvent.Raise);
            });
    }

    /// <param name="linked">None for the entry that offers to link.</param>
    ServiceButtonView? EntryOf(string? type, UserServiceData? linked) =>
        pools.GetValueOrDefault(type ?? "")?.FindActiveObject(entry => ReferenceEquals(entry.ServiceData, linked));
}

/// <summary>It changes the account's own list of links, and saves it.</summary>
public sealed class SettingsWindowState : BaseWindowState
{
    ISettingsWindow window = null!;
    List<UserServiceData> links = null!;

    protected override bool IsBackButtonVisible => true;

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        var account = Service.Account!.InternalAccount;
        links = account.links ??= [];
        OpenWindow<ISettingsWindow>(ViewNames.SETTINGS, opened =>
        {
            window = opened;
            Listen(window.LinkServiceButtonClickEvent, OnLinkServiceButtonClick);
            Listen(window.UnlinkServiceButtonClickEvent, OnUnlinkServiceButtonClick);
            window.UpdateMyApp(account.applications?.Find(app => app.id == Service.ApplicationId));
            window.UpdateServices(links, overlay.GetSupportedLoginServices());
        });
    }

    protected override void OnBackButtonClick() => Overlay.Transition(new MainWindowState());

    void OnLinkServiceButtonClick(string serviceType)
    {
        if (IsBusy || Overlay.GetLoginServiceControllerByType(serviceType) is not { } outside)
            return;

        IsBusy = true;
        window.StartLinkLoading(serviceType);
        outside.GetLinkToken().Done(token =>
        {
            IsBusy = false;
            window.FinishLinkLoading(serviceType);
            if (token != null && !HasExited)
                Link(outside, token);
        });
    }

    void Link(ILoginServiceController outside, string token)
    {
        var request = new SocialServerRequestDecorator<UserServiceData>(outside.LinkService(token), outside);
        var type = outside.GetServiceType();
        Run(request, () => window.StartLinkLoading(type), () => window.FinishLinkLoading(type), response =>
        {
            if (response.IsTokenExpiredError())
                ProcessExpiredTokenCase();
            if (response.data is not { } link)
                return;

            links.Add(link);
            Service.SaveAccountToLocalStorage();
            window.AddService(link);
        });
    }

    void OnUnlinkServiceButtonClick(UserServiceData link)
    {
        if (Overlay.GetLoginServiceControllerByType(link.type) is not { } outside)
            return;

        Run(outside.UnlinkService(link.id), () => window.StartUnlinkLoading(link), () => window.FinishUnlinkLoading(link), response =>
        {
            if (response.IsTokenExpiredError())
                ProcessExpiredTokenCase();
            if (response.isError)
                return;

            links.Remove(link);
            Service.SaveAccountToLocalStorage();
            window.RemoveService(link);
            outside.SignOut();
        });
    }
}
