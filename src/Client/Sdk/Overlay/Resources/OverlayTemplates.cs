using Platform;

namespace PellucorSDK;

/// <summary>The templates of the overlay's windows and their paths among the built-in resources.</summary>
public static class OverlayTemplates
{
    const string Folder = "OrvellId/";

    static readonly Dictionary<string, (string Path, bool HasPortrait, Func<bool, Window> Create)> windows = new()
    {
        [ViewNames.CANVAS] = ("UICanvas", true, isPortrait => new CanvasWindow(isPortrait)),
        [ViewNames.HEADER] = ("Header/Window - Head", true, isPortrait => new HeaderWindow(isPortrait)),
        [ViewNames.LOADING_SCREEN] = ("LoadingScreen/Window - LoadingScreen", false, _ => new LoadingWindow()),
        [ViewNames.CODE_ENTERING] = ("CodeEntering/Window - CodeEntering", false, _ => new CodeEnteringWindow()),
        [ViewNames.CONNECTED_ACCOUNT] = ("ConnectedAccount/Window - ConnectedAccount", false, _ => new AccountSelectionWindow()),
        [ViewNames.EMAIL_OR_FB_CONNECTION] = ("EmailOrFBConnection/Window - EmailOrFBConnection", true, _ => new EmailOrFacebookWindow()),
        [ViewNames.SETTINGS] = ("Settings/Window - Settings", false, _ => new SettingsWindow()),
        [ViewNames.LOGIN_WITH_EMAIL] = ("LoginWithEmail/Window - LoginWithEmail", true, _ => new LoginWithEmailWindow()),
        [ViewNames.MAIN_WINDOW] = ("MainWindow/Window - Main", false, _ => new MainWindow()),
        [ViewNames.SIGN_OUT] = ("SignOut/Window - SignOut", false, _ => new SignOutWindow()),
        [ViewNames.SUCCESSFUL_CONNECTION] = ("SuccessfulConnection/Window - SuccessfulConnection", false, _ => new SuccessfulConnectionWindow()),
        [ViewNames.NO_CONNECTION] = ("NoConnection/Window - NoConnection", false, _ => new NoConnectionWindow()),
        [ViewNames.ERROR_WINDOW] = ("ErrorWindow/Window - Error", false, _ => new ErrorWindow()),
    };

    public static string PathOf(string windowName, bool isPortrait) =>
        Folder + windows[windowName].Path + (isPortrait && windows[windowName].HasPortrait ? " Portrait" : "");

    internal static void Register()
    {
        foreach (var (name, (_, hasPortrait, create)) in windows)
        {
            Templates.Register(PathOf(name, isPortrait: false), _ => Build(name, create(false)));
            if (hasPortrait)
                Templates.Register(PathOf(name, isPortrait: true), _ => Build(name, create(true)));
        }
    }

    static SceneObject Build(string name, Window window)
    {
        var root = UiRect.New(name).Fill();
        root.Object.Active = false;
        root.Object.Add(window).Build(root);
        return root.Object;
    }
}
