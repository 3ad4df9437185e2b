using Platform;

namespace Game.Analytics;

/// <summary>
/// How analytics listen to the game. A report that fails is only logged: the room, the prize or the result that it is about must not be lost by it.
/// </summary>
static class Reports
{
    public static void Report<T>(this ISignalSubsribe<T> signal, Lifetime lifetime, Action<T> report) =>
        signal.Subscribe(lifetime, value => Guard.Run(report, value));

    public static void Report<T1, T2>(this ISignalSubsribe<T1, T2> signal, Lifetime lifetime, Action<T1, T2> report) =>
        signal.Subscribe(lifetime, (first, second) => Guard.Run(() => report(first, second)));
}
