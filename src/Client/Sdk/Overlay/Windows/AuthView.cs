using Game.UI;
using Platform;

namespace PellucorSDK;

public interface IAuthView
{
    /// <summary>Fires with the type of the service.</summary>
    UiEvent<string> ConnectViaServiceButtonClickEvent { get; }

    void UpdateVisibility(bool value);

    /// <summary>Shows the buttons of these services, in this order.</summary>
    void UpdateServiceButtonVisibility(List<string> supportedServices);

    void StartServiceAuthLoading(string serviceType);
    void FinishServiceAuthLoading(string serviceType);
}

/// <summary>The buttons of the outside services in a sign-in window.</summary>
public sealed class AuthView : Component, IAuthView
{
    /// <summary>The services that the overlay can show, each with a plain sign in place of its logo.</summary>
    internal static readonly (string Type, string Glyph)[] Services =
    [
        (OrvellIdConstants.SERVICE_TYPE_FACEBOOK, "accountGroup"),
        (OrvellIdConstants.SERVICE_TYPE_APPLE_ID, "fingerprint"),
        (OrvellIdConstants.SERVICE_TYPE_GOOGLE, "web"),
        (OrvellIdConstants.SERVICE_TYPE_GAME_CENTER, "trophy"),
        (OrvellIdConstants.SERVICE_TYPE_GOOGLE_PLAY, "controller"),
    ];

    readonly List<AuthButtonView> authButtons = [];

    public UiEvent<string> ConnectViaServiceButtonClickEvent { get; } = new();

    public static AuthView Add(UiRect column)
    {
        var root = column.AddColumn(18);
        var view = root.Object.Add<AuthView>();
        AddDivider(root);
        foreach (var (type, glyph) in Services)
        {
            var button = root.AddAction(ButtonWeight.Plain, $"Welcome.With.{type}", glyph);
            button.Clicked.Wire(() => view.ConnectViaServiceButtonClickEvent.Raise(type));
            view.authButtons.Add(new(type, button, button.AddLoader(OverlayLook.Accent)));
        }

        return view;
    }

    public void UpdateVisibility(bool value) => Object.Active = value;

    public void UpdateServiceButtonVisibility(List<string> supportedServices)
    {
        foreach (var button in authButtons)
            button.ButtonSelf.Object.Active = supportedServices.Contains(button.ServiceType);
        foreach (var type in supportedServices)
            ButtonOf(type)?.ButtonSelf.Transform.MoveLast();
    }

    public void StartServiceAuthLoading(string serviceType)
    {
        authButtons.ForEach(button => button.ButtonSelf.Interactable = false);
        ButtonOf(serviceType)?.StartLoading();
    }

    public void FinishServiceAuthLoading(string serviceType)
    {
        authButtons.ForEach(button => button.ButtonSelf.Interactable = true);
        ButtonOf(serviceType)?.FinishLoading();
    }

    /// <summary>A line with a gap for one word.</summary>
    static void AddDivider(UiRect column)
    {
        var divider = column.AddPart("Or").PreferredSize(height: 52);
        divider.AddPart("Line").AlongTop(22, 3).Object.Add(new Image { Colour = OverlayLook.Line });
        var gap = divider.AddShape(OverlayLook.Ground).Anchor(Alignment.Top, 0, 0, 100, 44).Rect;
        var word = gap.AddPart("Text").Fill().Object.Add(new TextWithEvent { Style = OverlayLook.Small }).Localized("Welcome.Or");
        var fitter = gap.Object.Add(new TextSizeFitter { TextElement = word, Padding = 28 });
        word.OnValueChanged.Wire(_ => fitter.Rebuild());
    }

    AuthButtonView? ButtonOf(string serviceType) => authButtons.Find(button => button.ServiceType == serviceType);
}

public sealed record AuthButtonView(string ServiceType, Button ButtonSelf, LoaderView? Loader)
{
    public void StartLoading() => Loader?.ShowLoader();
    public void FinishLoading() => Loader?.HideLoader();
}
