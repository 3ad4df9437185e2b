using Platform;

namespace Game;

/// <summary>A row of <see cref="PresetList"/>.</summary>
/// <param name="Make">Puts the preset among the built-in resources, unless it is there.</param>
sealed record Preset(Action Make, Action<PresetLoaderController> Load)
{
    /// <param name="make">Makes the preset; without it, it is a JSON file among the built-in resources.</param>
    public static Preset Of<T>(string path, Func<T>? make = null) where T : class => new(
        () =>
        {
            if (make != null && Resources.BuiltIn.Load<T>(path) == null)
                Resources.BuiltIn.Put(path, make());
        },
        loader => loader.Load<T>(path));
}

/// <summary>Loads all <see cref="PresetList"/> before the first screen. One that fails is logged and stays unbound; the start goes on.</summary>
public sealed class PresetLoaderController : Controller
{
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly ResourcesPath paths = null!;
    [Inject] readonly ResourceManager resources = null!;

    KeepReference outstanding = null!;

    public T? GetPreset<T>() => injector.Resolve<T>();

    public IProgressProvider Load<T>(string path, Action<T>? listener = null) where T : class
    {
        var loading = Lifetime.DefineNested(path);
        game.CaptureReady(loading.Lifetime);
        outstanding.Keep(loading.Lifetime);
        var load = resources.Get<T>(path).LoadAsync(loading.Lifetime, loaded =>
        {
            if (loaded.Result is { } preset)
            {
                injector.ToValue(typeof(T), preset);
                listener?.Invoke(preset);
            }
            else
                Log.Exception(NotLoaded(typeof(T), path));

            loading.Terminate();
        });
        return new ProgressProviderFunc(path, () => load.Progress);
    }

    internal static FileNotFoundException NotLoaded(Type type, string path) => new($"preset {type.Name} not loaded from path: {path}");

    protected override void OnPreinitialize() => outstanding = new(Lifetime);

    protected override void OnInitialize()
    {
        TimeTracker.Start(TimeTracker.TrackId.LoadPresets);
        outstanding.AddAction(() => TimeTracker.Stop(TimeTracker.TrackId.LoadPresets));
        foreach (var preset in PresetList.All(paths))
        {
            preset.Make();
            preset.Load(this);
        }
    }
}
