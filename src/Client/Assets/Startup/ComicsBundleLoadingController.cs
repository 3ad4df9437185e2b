using AsyncBundles;
using Game.Controllers.States;
using Platform;

namespace Game;

/// <summary>
/// Plays the first comic while the bundles download, and holds the first screen back until it is over. Once
/// seen to its end, it never plays again.
/// </summary>
public sealed class ComicsBundleLoadingController : Controller
{
    public const string ShownKey = "/ComicsController";

    [Inject] readonly Game game = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly PrivacyPolicyController privacyPolicy = null!;
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly ServicePopupController popups = null!;

    ReadySignal comicsLoaded = null!;
    Lifetime.Definition capture = null!;

    public bool ComicsWasShown
    {
        get => Preferences.Plain.GetInt(ShownKey) == 1;
        set
        {
            Preferences.Plain.Set(ShownKey, value ? 1 : 0);
            Preferences.Plain.Save();
        }
    }

    /// <summary>Runs the action when the comic is under way, or known not to be needed; at once when it is.</summary>
    public void ExecuteOnComicsReady(Lifetime lifetime, Action action) => comicsLoaded.ExecuteOnReady(lifetime, action);

    protected override void OnPreinitialize()
    {
        comicsLoaded = new(Lifetime);
        capture = Lifetime.DefineNested(nameof(ComicsBundleLoadingController));
        game.CaptureReady(capture.Lifetime);
    }

    protected override void OnInitialize() => privacyPolicy.ExecuteOnReady(Lifetime, () => authorization.ExecuteOnMetadataReady(Lifetime, ShowComics));

    static void Trace(string text) => Log.Write(LogType.Log, $"######## ComicsBundleLoadingController.ShowComics {text}");

    void ShowComics()
    {
        if (ComicsWasShown)
        {
            comicsLoaded.SetReady();
            capture.Terminate();
            return;
        }

        Trace("start load");
        new SceneObjectReference(IntroComic.Path).Load(capture.Lifetime, template =>
        {
            Trace(template == null ? "load failed" : "load ok");
            if (template == null)
                popups.ShowNetworkNotReachablePopup();
            else
                Play(template);
        });
    }

    void Play(SceneObject template)
    {
        comicsLoaded.SetReady();
        stateManager.SetState(GameState.Comics, overrideSameState: true, usePreloader: true);
        Game.Audio.StopPlayBackgrounMusic();

        var comic = Scene.Create(template);
        var timeline = comic.Get<Timeline>(Find.Children)!;
        var overlay = Scene.Create(Resources.BuiltIn.Need<ComicsComponent>(ComicsComponent.Path));
        injector.Inject(overlay);
        overlay.Init(capture.Lifetime, Finish);

        // A timeline also stops when it is destroyed, and a restart must not count as having seen it.
        timeline.Stopped += () =>
        {
            if (timeline.Time >= timeline.Duration)
                Finish();
        };
        capture.Lifetime.AddAction(() =>
        {
            Scene.Destroy(comic);
            Scene.Destroy(overlay.Object);
        });
    }

    void Finish()
    {
        ComicsWasShown = true;
        capture.Terminate();
    }
}
