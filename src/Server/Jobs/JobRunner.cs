using Server.Features.Clans;
using Server.Features.Competitions;
using Server.Players;

namespace Server.Jobs;

/// <summary>Runs the due jobs in the order of their times, so that weeks without a server end as if it had been running.</summary>
sealed class JobRunner(ServerContext context, IReadOnlyList<ITimedJob> jobs)
{
    /// <summary>The jobs of the game.</summary>
    public static readonly ITimedJob[] All = [new ClanLife(), new AbsenceJob(), .. Enum.GetValues<CompetitionType>().Select(type => new CompetitionJob(type))];

    static readonly TimeSpan RetryDelay = TimeSpan.FromMinutes(1);

    readonly Dictionary<ITimedJob, DateTime> failedAt = [];

    /// <summary>A job that fails is logged and tried again later; it must not fail every call of every player.</summary>
    public void RunDue(DateTime now)
    {
        while (FindEarliest(now) is var (job, due))
        {
            try
            {
                Run(job, due);
            }
            catch (Exception exception) when (exception is not UnreadableAccountException)
            {
                context.Log($"{job.GetType().Name} failed: {exception}");
                failedAt[job] = now;
            }
        }
    }

    void Run(ITimedJob job, DateTime due)
    {
        new UnitOfWork(context, due).Commit(work =>
        {
            job.Run(work);
            return job;
        });
        if (job.NextDue(new UnitOfWork(context, due)) <= due)
            throw new InvalidOperationException($"It is still due after its run for {due:O}.");
    }

    (ITimedJob Job, DateTime Due)? FindEarliest(DateTime now)
    {
        (ITimedJob Job, DateTime Due)? earliest = null;
        foreach (var job in jobs)
        {
            if (failedAt.TryGetValue(job, out var failed) && (now - failed).Duration() < RetryDelay)
                continue;

            var due = job.NextDue(new UnitOfWork(context, now));
            if (due <= now && (earliest is null || due < earliest.Value.Due))
                earliest = (job, due.Value);
        }

        return earliest;
    }
}
