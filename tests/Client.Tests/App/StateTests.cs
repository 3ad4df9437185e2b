using Game;
using Game.Controllers.States;
using Game.UI.Views;
using Platform;

namespace Client.Tests.App;

public class StateTests : ClientTest
{
    readonly List<string> said = [];

    static IStateManager States => Service<IStateManager>();

    [Fact]
    public void To_equal_a_state_is_to_lie_inside_it()
    {
        Assert.True(GameState.Play == GameState.PlayBase && GameState.Play == GameState.Game && GameState.Play == 2);
        Assert.False(GameState.PlayBase == GameState.Play || GameState.Undefined == GameState.Game || GameState.Play == 99);
        Assert.False(GameState.Play.ValueEquals(GameState.PlayBase));
    }

    [Fact]
    public void A_state_is_entered_and_left_with_all_that_lies_inside_it()
    {
        Start();
        States.SubscribeOnEnter(Program.Lifetime, GameState.PlayBase, () => said.Add("in"));
        States.SubscribeOnExit(Program.Lifetime, GameState.PlayBase, () => said.Add("out"));
        States.SubscribeOnChanged(Program.Lifetime, state => said.Add($"{States.Prev}>{state}"));
        States.SetState(GameState.Play);
        States.SetState(GameState.PlayBase);
        States.SetState(GameState.Play);
        States.SetState(GameState.PlayBase, overrideSameState: true);
        States.SetState(GameState.Menu, usePreloader: true);
        Assert.Equal(["in", "Menu>Play", "Play>PlayBase", "PlayBase>PlayBase"], said);

        Pass(0.4);
        Assert.Equal(["out", "PlayBase>Menu"], said[4..]);
        Assert.Equal("GameStateManager,", Service<PreloaderController>().GetNames());
        Pass(0.6);
        Assert.False(Service<IPreloader>().IsOpen);
    }

    [Fact]
    public void Whoever_fails_over_a_change_leaves_no_loading_screen_behind()
    {
        Start();
        Player.Expect("a listener that fails");
        States.SubscribeOnExit(Program.Lifetime, GameState.Menu, () => throw new InvalidOperationException("a listener that fails"));
        States.SubscribeOnEnter(Program.Lifetime, GameState.Comics, () => said.Add("in"));
        States.SetState(GameState.Comics, usePreloader: true);
        Pass(3);
        Assert.Equal(["in"], said);
        Assert.False(Service<PreloaderController>().IsOpen);
    }

    [Fact]
    public void What_fails_behind_the_loading_screen_keeps_neither_that_nor_what_else_waits_for_it()
    {
        Start();
        Player.Expect("a change that fails");
        Service<IPreloader>().RunBehind(Program.Lifetime, () => throw new InvalidOperationException("a change that fails"));
        Service<IPreloader>().RunBehind(Program.Lifetime, () => said.Add("next"));
        Pass(3);
        Assert.Equal(["next"], said);
        Assert.False(Service<IPreloader>().IsOpen);
    }

    [Fact]
    public void A_battle_closes_the_menu_and_its_parts_only_switch_their_views()
    {
        Start();
        Assert.True(Fingers.MultiTouch);
        Views.InfoPopup.Open(new());
        Frames(2);
        Assert.False(Fingers.MultiTouch);

        States.SetState(GameState.Play);
        Frames(2);
        Assert.DoesNotContain(Windows.History, item => item.View is MainMenu or InfoPopup);
        var stick = Assert.Single(Windows.History.Select(item => item.View).OfType<InputJoystickView>());
        States.SetState(GameState.PlayMenuHud);
        Assert.False(stick.Object.Active);
        States.SetState(GameState.PlayWorldHud);
        Assert.True(stick.Object.Active && !Fingers.MultiTouch);

        States.SetState(GameState.Menu);
        Pass(1);
        Assert.Equal([typeof(MainMenu), typeof(MainMenuHud)], Windows.History.Select(item => item.ViewType));
        Assert.True(Fingers.MultiTouch);
    }
}
