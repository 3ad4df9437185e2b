using Platform;

namespace PellucorSDK;

/// <summary>The canvas and the windows of one orientation. The canvas must be there before a window is asked for.</summary>
public interface IWindowManager
{
    /// <summary>With the name of a window that could not be made; its promise is rejected.</summary>
    event Action<string>? WindowMissing;

    ICanvasWindow Canvas { get; }

    IPromise<ICanvasWindow> LoadCanvas();
    void CloseCanvas();
    IPromise<T> LoadWindow<T>(string name) where T : class, IWindow;
    IPromise<IWindow> LoadWindow(string name);
    bool ShouldLoginScreenBeSplitted(int serviceCount);
}

/// <summary>Makes each window when it is first asked for, closed, and keeps it.</summary>
public sealed class WindowManager(IResourceMapper mapper, Predicate<int> loginScreenSplitPredicate) : IWindowManager
{
    readonly ResourceLoader resourceLoader = new(mapper);
    readonly Dictionary<string, Promise<IWindow>> windowPromises = [];
    CanvasWindow? canvas;

    public event Action<string>? WindowMissing;

    public ICanvasWindow Canvas => canvas!;

    public IPromise<ICanvasWindow> LoadCanvas() => LoadWindow<ICanvasWindow>(ViewNames.CANVAS);
    public void CloseCanvas() => canvas.Live()?.Close();
    public IPromise<T> LoadWindow<T>(string name) where T : class, IWindow => LoadWindow(name).Select(window => (T)window);

    public IPromise<IWindow> LoadWindow(string name)
    {
        if (windowPromises.TryGetValue(name, out var known))
            return known;

        var promise = windowPromises[name] = new();
        resourceLoader.LoadAsync(name).Done(template =>
        {
            if (template?.Get<Window>() is { } window)
            {
                promise.Resolve(Create(window, name));
                return;
            }

            Log.Write(LogType.Error, $"The overlay has no template for its window \"{name}\".");
            windowPromises.Remove(name);
            promise.Reject();
            WindowMissing?.Invoke(name);
        });
        return promise;
    }

    public bool ShouldLoginScreenBeSplitted(int serviceCount) => loginScreenSplitPredicate(serviceCount);

    Window Create(Window template, string name)
    {
        var window = Scene.Create(template, name switch
        {
            ViewNames.CANVAS => null,
            ViewNames.HEADER => canvas!.HeaderContainer,
            ViewNames.LOADING_SCREEN or ViewNames.NO_CONNECTION or ViewNames.ERROR_WINDOW => canvas!.ServiceWindowsContainer,
            _ => canvas!.BodyContainer,
        });
        window.Object.Name = name;
        window.Object.Active = false;
        if (window is CanvasWindow made)
        {
            canvas = made;
            made.Object.Survive();
        }

        return window;
    }
}
