using Game;
using Game.UI;
using Game.UI.Base.Controllers;
using Platform;

namespace Client.Tests.App;

/// <summary>A test with the whole program running.</summary>
public abstract class ProgramTrial : Trial
{
    protected ProgramTrial()
    {
        // Otherwise only exceptions are logged.
        Preferences.Plain.Set("DEBUG_FILTER_IS_OFF", 1);
        GameClient.Register();
    }

    protected static global::Game.Game Program => global::Game.Game.Context;
    protected static UIContext Ui => Program.UserContext!.Resolve<UIContext>()!;
    protected static UIController Windows => Ui.Resolve<UIController>()!;

    /// <summary>Runs the program until the menu is there and the loading screen has gone.</summary>
    protected static void Start()
    {
        Scene.Load("Game");
        Pass(4);
    }
}
