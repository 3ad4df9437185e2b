using Game.Core;
using Platform;

namespace Client.Tests.Net;

public class ServerTimeTests : NetworkTrial
{
    [Fact]
    public void After_a_pause_timers_wait_until_the_server_has_told_its_time()
    {
        SignIn();
        var game = global::Game.Game.Context;
        var timers = new TimerController();
        ControllersInitializer.Initialize(new List(game.Lifetime, timers), game.Injector);
        var over = 0;
        timers.OnTimerIsOver.Subscribe(game.Lifetime, (_, _) => over++);
        timers.AddTimer(new TimerInfo(TimerKind.DailyQuest, global::Game.Game.ServerTime));

        Host.Minimise();
        Host.Restore();
        Frames(90);
        Assert.Equal(0, over);
        Until(() => over > 0);
        Assert.True(Rpc.Connected);
    }

    sealed class List(Lifetime lifetime, TimerController timers) : IControllersCollection
    {
        public Lifetime Lifetime => lifetime;
        public IEnumerable<Binding> Bindings() => [new(timers)];
    }
}
