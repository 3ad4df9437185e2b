using Game;
using Game.UI;
using Game.UI.Base.Controllers;
using Platform;
using Server;
using Server.Tests;

namespace Client.Tests.App;

/// <summary>A test with the whole program running.</summary>
public abstract class ProgramTrial : Trial
{
    readonly ServerFolder serverFolder = new();
    readonly GameServer server;

    protected ProgramTrial()
    {
        // Otherwise only exceptions are logged.
        Preferences.Plain.Set("DEBUG_FILTER_IS_OFF", 1);

        Preferences.Plain.Set(PrivacyPolicyController.AgreedKey, 1);
        server = Task.Run(() => serverFolder.Start()).Result;
        File.WriteAllText(Path.Combine(Folders.Persistent, "settings.json"), $$"""{"Host":"{{server.Address}}"}""");
        GameClient.Register();
    }

    protected static global::Game.Game Program => global::Game.Game.Context;
    protected static UIContext Ui => Program.UserContext!.Resolve<UIContext>()!;
    protected static UIConfig Views => Program.UserContext!.Resolve<UIConfig>()!;
    protected static UIController Windows => Ui.Resolve<UIController>()!;

    public override void Dispose()
    {
        Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        serverFolder.Dispose();
        base.Dispose();
    }

    protected static new void Frames(int count, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++)
        {
            SpinWait.SpinUntil(() => WebCall.Unanswered == 0 && !BackgroundWork.IsRunning, TimeSpan.FromSeconds(20));
            FrameLoop.Step(seconds);
        }
    }

    protected static new void Pass(double seconds) => Frames((int)Math.Ceiling(seconds * 60));

    /// <summary>Runs the program until the menu is there and the loading screen has gone.</summary>
    protected static void Start()
    {
        Scene.Load("Game");
        Pass(4);
    }

    protected static T Service<T>() => Program.Resolve<T>()!;

    /// <summary>The components of a kind in the whole scene.</summary>
    protected static List<T> All<T>(Find where = Find.Children) where T : class => [.. Scene.Roots.SelectMany(root =>
    {
        List<T> found = [];
        root.GetAll(found, where);
        return found;
    })];

    /// <summary>Taps where the player sees a button with this text.</summary>
    protected void Tap(string caption) => Host.Tap(All<Button>().Single(button => button.Object.Get<Label>(Find.Children)?.Text == caption));
}
