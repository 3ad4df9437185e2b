using Game.UI;
using Platform;

namespace PellucorSDK;

public enum ApplicationType { Current = 0, Installed = 1, NotInstalled = 2 }

/// <summary>One of the maker's games, with the buttons of its <see cref="ApplicationType"/>.</summary>
public sealed class ApplicationView : Component
{
    UserApplicationData data = null!;
    Label title = null!;
    SceneObject orvellIdLogo = null!, soon = null!;
    SceneObject[] skins = [];
    ApplicationIconView iconView = null!;

    public UiEvent SettingsButtonClickEvent { get; } = new();
    public UiEvent SignOutButtonClickEvent { get; } = new();
    public UiEvent<short> OpenAppButtonClickEvent { get; } = new();
    public UiEvent<short> InstallButtonClickEvent { get; } = new();

    public void SetAppData(UserApplicationData application, ApplicationType type)
    {
        data = application;
        title.Text = data.title ?? "";
        orvellIdLogo.Active = data.isRegistered;
        var shown = data.platformId == null ? soon : skins[(int)type];
        foreach (var skin in (SceneObject[])[.. skins, soon])
            skin.Active = skin == shown;
        iconView.SetIconUrl(data.iconUrl);
    }

    internal static void Build(ApplicationView view, UiRect root)
    {
        root.AddCard().Fill().IgnoreLayout();
        root.Object.Add(new VerticalGroup { Padding = new Margins(28, 28, 28, 28), Spacing = 28 });
        var top = root.AddPart("Game").PreferredSize(height: ApplicationIconView.Size);
        view.iconView = ApplicationIconView.Add(top);
        view.title = top.AddName(OverlayLook.Strong).Fill(ApplicationIconView.Size + 32, 0, 270);

        var logo = ((UiRect)view.iconView.Transform).AddShape(Colour.White, "orvell/disc").Anchor(Alignment.BottomRight, 14, 14, 56, 56).Rect;
        logo.AddGlyph("mark", OverlayLook.Accent).Fill(6, 6, 6, 6);
        view.orvellIdLogo = logo.Object;

        var own = root.AddActionRow();
        own.AddAction(ButtonWeight.Main, "Main.Settings").Clicked.Wire(view.SettingsButtonClickEvent.Raise);
        own.AddAction(ButtonWeight.Plain, "Main.SignOut").Clicked.Wire(view.SignOutButtonClickEvent.Raise);
        view.skins = [own.Object, AddButton("Main.Open", view.OpenAppButtonClickEvent), AddButton("Main.Install", view.InstallButtonClickEvent)];
        view.soon = top.AddTerm("Main.Soon", OverlayLook.Small).Anchor(Alignment.Right, 0, 0, 256, 92).Object;

        SceneObject AddButton(string key, UiEvent<short> clicked)
        {
            var button = top.AddAction(ButtonWeight.Quiet, key).Anchor(Alignment.Right, 0, 0, 256, 92);
            button.Clicked.Wire(() => clicked.Raise(view.data.id));
            return button.Object;
        }
    }
}

/// <summary>A game's icon from the web; a placeholder shows until it has come.</summary>
public sealed class ApplicationIconView : Component
{
    public const float Size = 136;

    RawImage image = null!;
    AnimatedElement iconAnimation = null!;
    string? iconUrl;

    /// <summary>At the left end of its parent.</summary>
    public static ApplicationIconView Add(UiRect parent)
    {
        var ground = parent.AddShape(OverlayLook.Tint).Anchor(Alignment.Left, 0, 0, Size, Size).Rect;
        ground.AddGlyph("controller", OverlayLook.Accent).Fill(34, 34, 34, 34);
        var view = ground.Object.Add<ApplicationIconView>();
        view.image = ground.AddPart("Icon").Fill().Object.Add(new RawImage { IsHitTarget = false });
        view.iconAnimation = view.image.Rect.AsAnimatedElement();
        return view;
    }

    public void SetIconUrl(string? url)
    {
        iconUrl = url;
        iconAnimation.Hide();
        if (url != null)
            IconsManager.Instance.LoadIcon(url).Done(OnTextureLoaded);
    }

    void OnTextureLoaded(LoadImageResponse response)
    {
        if (response.url != iconUrl)
            return;

        image.Texture = response.texture;
        iconAnimation.Show();
    }
}
