using System.Numerics;
using Game;
using Game.Controllers.States;
using Game.UI;
using Game.UI.Presets;
using Platform;
using Root = Game.Game;

namespace Visual.Scenes;

/// <summary>A scene in which the game itself starts. Once its first loading screen has gone, the scene does something to it.</summary>
abstract class ShellScene : VisualScene
{
    /// <summary>When the start-up picture has gone.</summary>
    protected const float Started = 3.3f;

    public override string Name => $"Shell{base.Name}";
    public override float PictureAt => Started + 0.7f;

    protected static Root Program => Root.Context;

    public sealed override void Build()
    {
        GameClient.Register();
        GameClient.BuildGameScene();
        Log.Allow(LogType.Error, LogType.Assert, LogType.Exception);
        new SceneObject("Director").Add<Director>().StartRoutine(Steps());
    }

    protected virtual void Act() { }

    IEnumerator<Wait> Steps()
    {
        yield return Wait.RealSeconds(Started);
        Act();
    }

    /// <summary>The game outlives scenes unless it is sent away.</summary>
    sealed class Director : Component
    {
        protected override void OnDestroyed()
        {
            Dialogs.Dismiss();
            Scene.Destroy(Program.Object);
        }
    }
}

/// <summary>The splash, shortly after its arrow has hit. In the window it plays again and again.</summary>
sealed class ShellSplash : VisualScene
{
    public override float PictureAt => 1.35f;

    public override void Build()
    {
        GameClient.Register();
        Scene.Register(GameClient.GameScene, Build);
        SplashScreen.BuildScene();
    }
}

sealed class StartUp : ShellScene
{
    public override float PictureAt => 1.4f;
}

sealed class EmptyMenu : ShellScene;

/// <summary>The loading screen with one of its illustrations.</summary>
sealed class Loading(LoadingScreenIconData illustration) : ShellScene
{
    public override string Name => $"{base.Name}{illustration.SkillType}";

    public static IEnumerable<Loading> All() => LoadingScreenIconsPreset.Standard().Images.Select(illustration => new Loading(illustration));

    protected override void Act()
    {
        var view = Scene.Roots.Select(root => root.Get<PreloaderViewComponent>()).First(found => found != null)!;
        view.LoadingScreenIconsPreset.Images = [illustration];
        Program.Resolve<IPreloader>()!.Open(Program.Lifetime);
    }
}

sealed class LostRequest : ShellScene
{
    protected override void Act() => Program.Resolve<ServicePopupController>()!.ShowPacketLostPopup(() => { }, () => { });
}

sealed class Maintenance : ShellScene
{
    protected override void Act() => Program.Resolve<ServicePopupController>()!.ShowMaintenancePopup();
}

sealed class Waiting : ShellScene
{
    protected override void Act() => Program.Resolve<ServiceSpinnerController>()!.Show();
}

sealed class Toast : ShellScene
{
    protected override void Act() => Program.Resolve<ToastController>()!.Show(ScriptLocalization.NotEnoughEnergy);
}

sealed class NativeDialog : ShellScene
{
    protected override void Act() => Program.Resolve<ServicePopupController>()!.ShowPacketLostPopup(() => { });
}

/// <summary>What the back key asks in the menu.</summary>
sealed class Leaving : ShellScene
{
    protected override void Act() => Program.Resolve<Events>()!.OnBackPress.Fire();
}

/// <summary>The stick under a finger that has moved up and to the right, over a piece of lawn.</summary>
sealed class Stick : ShellScene
{
    const int Finger = 1;

    protected override void Act()
    {
        UiTemplate.Screen("Lawn", "Default").Object.Add(new PaintedImage { Paint = lawn => lawn.Fill("#A5E055", "#5FBF4C") });
        Program.Resolve<IStateManager>()!.SetState(GameState.Play);
        Program.StartCoroutine(Drag());
        Program.Lifetime.AddAction(() => FrameLoop.Host.ReportPointerGone(Finger, default));
    }

    static IEnumerator<Wait> Drag()
    {
        foreach (var place in new Vector2[] { new(270, 260), new(320, 300) })
        {
            yield return Wait.RealSeconds(0.2f);
            FrameLoop.Post(() => FrameLoop.Host.ReportPointer(Finger, place, true));
        }
    }
}
