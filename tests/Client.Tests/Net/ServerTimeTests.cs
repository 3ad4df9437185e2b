using Game.Core;
using Shared.Protocol.Lobby;

namespace Client.Tests.Net;

public class ServerTimeTests : NetworkTrial
{
    [Fact]
    public void After_a_pause_timers_wait_until_the_server_has_told_its_time()
    {
        SignIn();
        var timers = Resolve<TimerController>();
        var over = 0;
        timers.OnTimerIsOver.Subscribe(Run.Lifetime, (_, _) => over++);
        timers.AddTimer(new TimerInfo(TimerKind.Tournament, global::Game.Game.ServerTime));

        Switch("""{"Faults":[{"Path":"*/ping","Status":504}]}""");
        Host.Minimise();
        Host.Restore();
        Until(() => !Rpc.Connected);
        Frames(90);
        Assert.Equal(0, over);

        Ask(new PingRequest());
        Until(() => over > 0);
    }
}
