using Server.Jobs;

namespace Server.Tests;

public sealed class TimedJobTests : IDisposable
{
    readonly ServerFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task Missed_times_are_settled_once_and_in_order_and_a_refusal_does_not_undo_them()
    {
        ITimedJob[] jobs = [new PeriodicJob("a", days: 2), new PeriodicJob("b", days: 3)];
        await using (var server = await Start(jobs))
        {
            using var player = await Caller.Join(server.Address);
            folder.Switch(new { ClockOffset = TimeSpan.FromDays(5.5) });
            Assert.Equal(400, (await player.Post(new Shared.Protocol.Identity.RegistrationRequest())).Status);
            Assert.Equal("ababa", Runs());
        }

        await using var next = await Start(jobs);
        (await Caller.Join(next.Address)).Dispose();
        Assert.Equal("ababa", Runs());
        Assert.Empty(folder.Logged);
    }

    [Fact]
    public async Task A_job_that_fails_is_undone_and_tried_later_while_calls_go_on()
    {
        var failing = new PeriodicJob("a", days: 1) { Fails = true };
        await using var server = await Start(failing, new PeriodicJob("b", days: 1));
        using var player = await Caller.Join(server.Address);
        Assert.Equal("b", Runs());
        Assert.Contains("PeriodicJob failed", Assert.Single(folder.Logged));

        failing.Fails = false;
        folder.Switch(new { ClockOffset = TimeSpan.FromMinutes(2) });
        await player.Profile();
        Assert.Equal("ba", Runs());
    }

    async Task<GameServer> Start(params ITimedJob[] jobs)
    {
        var server = await GameServer.Start(folder.Options() with { TimedJobs = jobs });
        Sql.Run(folder.DatabaseFile, "CREATE TABLE IF NOT EXISTS runs (job TEXT, time INTEGER)");
        return server;
    }

    string? Runs() => (string?)Sql.Run(folder.DatabaseFile, "SELECT group_concat(job, '' ORDER BY rowid) FROM runs");

    sealed class PeriodicJob(string name, int days) : ITimedJob
    {
        public bool Fails { get; set; }

        public DateTime? NextDue(UnitOfWork work) =>
            work.Database.ReadAll("SELECT time FROM runs WHERE job = $1 ORDER BY time DESC LIMIT 1", row => row.Time(0), name) is [var last]
                ? last.AddDays(days)
                : work.Now;

        public void Run(UnitOfWork work)
        {
            work.Database.Write("INSERT INTO runs VALUES ($1, $2)", name, work.Now);
            if (Fails)
                throw new InvalidOperationException("A fault in the job.");
        }
    }
}
