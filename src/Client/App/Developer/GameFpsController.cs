using Game.UI;
using Platform;

namespace Game;

/// <summary>Shows the frame rate over everything while its switch is on.</summary>
public sealed class GameFpsController : Controller
{
    public const string Path = "FPS";

    [Inject] readonly PrefabResourceManager templates = null!;
    [Inject] readonly CheatSettingModel cheats = null!;

    Lifetime.Definition? display;

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen(Path, CanvasLayers.Service);
        var ground = screen.AddPicture("bar/pill").Anchor(Alignment.Top, 0, 140, 560, 84).Rect;
        return screen.Object.Add(new FpsComponent { Text = ground.AddText("", Theme.Mark).Fill(24, 4, 24, 4) }).Object;
    }

    protected override void OnInitialize()
    {
        cheats.OnFPSEnabledChanged.Subscribe(Lifetime, Show);
        Show(cheats.FPSEnabled);
    }

    void Show(bool isShown)
    {
        if (!isShown)
            display?.Terminate();
        if (!isShown || display is { IsTerminated: false })
            return;

        var shown = (display = Lifetime.DefineNested()).Lifetime;
        templates.GetPrefab(Path).LoadAsync(shown, template =>
        {
            if (template.IsError)
                return;

            var instance = template.Instantiate();
            instance.Active = true;
            shown.AddAction(() =>
            {
                instance.Live()?.Active = false;
                template.Release(instance);
            });
        });
    }
}
