/*
 * Adds a timer that is due at once, then minimises and restores the client while pings fail with
 * 504. The timer may end only after a ping has succeeded again.
 */
using Game.Core;
using Shared.Protocol.Lobby;

namespace Client.Tests.Net;

public class ServerTimeTests : NetworkTest
{
    [Fact]
    public void After_a_pause_timers_wait_until_the_server_has_told_its_time()
    {
        SignIn();
        var timers = Service<TimerController>();
        var over = 0;
        timers.OnTimerIsOver.Subscribe(Program.Lifetime, (_, _) => over++);
        timers.AddTimer(new TimerInfo(TimerKind.Tournament, global::Game.Game.ServerTime));

        // Set before the pause, so that no ping after the return can bring the time too early.
        Server.SetFaults(new { Path = "*/ping", Status = 504, Calls = 1000 });
        Host.Minimise();
        Host.Restore();
        Player.Until(() => !Rpc.Connected);
        Frames(90);
        Assert.Equal(0, over);

        Server.SetFaults();
        Ask(new PingRequest());
        Player.Until(() => over > 0);
    }
}
