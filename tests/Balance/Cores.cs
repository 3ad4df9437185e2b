using System.Collections.Concurrent;

namespace Balance;

static class Cores
{
    /// <summary>Works on all cores and keeps the order. Battles differ much in length, so each core fetches them one by one.</summary>
    public static List<TResult> Map<T, TResult>(IEnumerable<T> jobs, Func<T, TResult> work) =>
        [.. Partitioner.Create(jobs, EnumerablePartitionerOptions.NoBuffering).AsParallel().AsOrdered().Select(work)];
}
