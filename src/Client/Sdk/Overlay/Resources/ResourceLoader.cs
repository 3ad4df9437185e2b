using Platform;

namespace PellucorSDK;

/// <summary>The names by which the overlay's windows are loaded.</summary>
public static class ViewNames
{
    public const string CANVAS = "Canvas";
    public const string HEADER = "Header";
    public const string LOADING_SCREEN = "LoadingScreen";
    public const string NO_CONNECTION = "NoConnection";
    public const string ERROR_WINDOW = "ErrorWindow";
    public const string CODE_ENTERING = "CodeEntering";
    public const string CONNECTED_ACCOUNT = "ConnectedAccount";
    public const string EMAIL_OR_FB_CONNECTION = "EmailOfFbConnection";
    public const string SETTINGS = "Settings";
    public const string LOGIN_WITH_EMAIL = "LoginWithEmail";
    public const string MAIN_WINDOW = "MainWindow";
    public const string SIGN_OUT = "SignOut";
    public const string SUCCESSFUL_CONNECTION = "SuccessfulConnection";
}

public interface IResourceMapper
{
    string GetResourcePath(string windowName);
}

public sealed class ResourceMapperLandscape : IResourceMapper
{
    public string GetResourcePath(string windowName) => OverlayTemplates.PathOf(windowName, isPortrait: false);
}

public sealed class ResourceMapperPortrait : IResourceMapper
{
    public string GetResourcePath(string windowName) => OverlayTemplates.PathOf(windowName, isPortrait: true);
}

/// <summary>Loads each window's template once; the promise gives none when there is no such template.</summary>
public sealed class ResourceLoader(IResourceMapper mapper)
{
    readonly Dictionary<string, ResourceLoadAsyncRequest<SceneObject>> viewLoadPromises = [];

    public IPromise<SceneObject?> LoadAsync(string windowName)
    {
        if (viewLoadPromises.TryGetValue(windowName, out var known))
            return known;

        var request = viewLoadPromises[windowName] = new(mapper.GetResourcePath(windowName));
        request.Load();
        return request;
    }
}
