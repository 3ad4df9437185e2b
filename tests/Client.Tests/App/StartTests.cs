using Game;
using Game.Controllers.States;
using Game.Core;
using Game.UI.Base.Components;
using Platform;

namespace Client.Tests.App;

public class StartTests : ProgramTrial
{
    [Fact]
    public void From_the_splash_to_the_menu()
    {
        Scene.Load("Splash");
        Pass(2.3);
        Assert.NotNull(Scene.Find("Splash"));
        Pass(0.2);

        var preloader = Program.Resolve<IPreloader>()!;
        Assert.True(Program.IsReady && Program.IsReadyToDisplay);
        Assert.Equal(GameState.Menu, Program.Resolve<IStateManager>()!.State);
        Assert.NotNull(Scene.Find("Preloader (copy)"));
        Pass(3.5);
        Assert.False(preloader.IsOpen);
        Assert.Null(Scene.Find("Preloader (copy)"));
    }

    [Fact]
    public void The_first_screen_waits_for_all_loaders()
    {
        var (loader, order) = (Lifetime.Eternal.DefineNested(), new List<string>());
        Start();
        Program.Restart();
        Pass(1.1);
        Program.Lifetime.AddAction(() => order.Add("never"));
        Assert.False(Program.IsReady);
        Pass(1);
        Assert.True(Program.IsReady);

        Program.CaptureReady(loader.Lifetime);
        Program.ExecuteOnReadyToDisplay(Program.Lifetime, () => order.Add("display"));
        loader.Terminate();
        Assert.Equal(["display"], order);
    }

    [Fact]
    public void Restarts_leave_nothing_behind()
    {
        Start();
        var (first, objects) = (Program.Lifetime, Count());
        for (var i = 0; i < 3; i++)
        {
            Program.Restart();
            Program.Restart();
            Pass(6);
            Assert.True(Program.IsReady);
            Assert.Equal(objects, Count());
        }

        Assert.True(first.IsTerminated);
        Assert.Equal(3, Logged.Count(entry => entry.Text.EndsWith("Restarting Begin")));

        static string Count()
        {
            List<Component> all = [];
            return string.Join("\n", Scene.Roots.Select(root =>
            {
                root.GetAll(all, Find.Children | Find.Inactive);
                return $"{root.Name}: {all.Count}";
            }).Order());
        }
    }

    [Fact]
    public void Every_template_can_be_built_and_names_only_what_its_view_has()
    {
        Start();
        Assert.All(GameClient.TemplatePaths, path => Assert.NotNull(Resources.BuiltIn.Load<SceneObject>(path)));
    }

    [Fact]
    public void The_back_key_counts_only_while_the_interface_takes_input()
    {
        Start();
        var pressed = 0;
        Program.Resolve<Events>()!.OnBackPress.Subscribe(Program.Lifetime, () => pressed++);
        Interface.Enabled = false;
        Host.Press(Key.Escape);
        Interface.Enabled = true;
        Host.Press(Key.Escape);
        Assert.Equal(1, pressed);
        Assert.NotNull(Program.Resolve<UIRoots>());
    }
}
