using Game.Net;
using Platform;
using Shared.Protocol.Lobby;

namespace Game.Core;

/// <summary>
/// The clock of the client: a signal in every frame, delays in real time, held time scales, and timers that are over at a moment
/// of server time. Those are looked at once a second, and only while the server's time is known to be right.
/// </summary>
public class TimerController : Controller
{
    const float CheckPeriod = 1;

    /// <summary>A clock that is put back by less does no harm.</summary>
    static readonly TimeSpan LargestCorrection = TimeSpan.FromMinutes(1);

    [Inject] readonly Events events = null!;
    [Inject] readonly RpcController rpcController = null!;

    readonly List<TimeScale> scales = [];
    readonly List<(TimerInfo Timer, TimerKind Kind)> timers = []; // with the kind that they were registered with
    Signal onUpdate = null!;
    Signal<TimerAction, TimerInfo> onTimerIsOver = null!;
    DateTime lastCheck;
    float counter;
    bool serverTimeUpdated;

    public ISignalSubsribe OnUpdate => onUpdate;
    public ISignalSubsribe<TimerAction, TimerInfo> OnTimerIsOver => onTimerIsOver;

    public TimeMark Mark() => new(Clock.Ticks);

    /// <summary>Runs the game at another speed while the lifetime lasts; the scale that was set last counts.</summary>
    public void Scale(Lifetime lifetime, float scale)
    {
        if (lifetime.IsTerminated)
            return;

        var held = new TimeScale(scale);
        scales.Add(held);
        Clock.Scale = scale;
        lifetime.AddAction(() =>
        {
            scales.Remove(held);
            Clock.Scale = scales.Count > 0 ? scales[^1].Scale : 1;
        });
    }

    public void HardResetTimeScale()
    {
        scales.Clear();
        Clock.Scale = 1;
    }

    /// <summary>Runs the action at the next update.</summary>
    public void NextUpdate(Lifetime lifetime, Action action) => RunWhen(lifetime, () => true, action);

    /// <inheritdoc cref="Delay(Lifetime, TimeSpan, Action)"/>
    public void Delay(Lifetime lifetime, float seconds, Action action) =>
        Delay(lifetime, TimeSpan.FromMilliseconds(Math.Round(seconds * 1000d, MidpointRounding.AwayFromZero)), action);

    /// <summary>Runs the action after some real time, at the next update at the earliest, unless the lifetime ends first.</summary>
    public void Delay(Lifetime lifetime, TimeSpan delay, Action action)
    {
        var (start, milliseconds) = (Clock.Ticks, (int)delay.TotalMilliseconds);
        RunWhen(lifetime, () => unchecked(Clock.Ticks - start) >= milliseconds, action);
    }

    /// <summary>Registers a timer. Of those without an id there is one of a kind: a second one is left out.</summary>
    public void AddTimer(TimerInfo? timer)
    {
        if (timer == null || (timer.Id == 0 && timers.Exists(entry => entry.Timer.TimerKind == timer.TimerKind)))
            return;
        if (timers.Exists(entry => entry.Timer == timer))
            throw new ArgumentException("An item with the same key has already been added.");

        timers.Add((timer, timer.TimerKind));
    }

    public void RemoveTimer(TimerInfo timer) => timers.RemoveAll(entry => entry.Timer == timer);
    public void ClearAllTimers(TimerKind kind) => timers.RemoveAll(entry => entry.Kind == kind);

    /// <summary>The timers of a kind, read while they are walked: copy them before changing the list.</summary>
    public IEnumerable<TimerInfo> GetTimerInfo(TimerKind kind) => timers.Where(entry => entry.Kind == kind).Select(entry => entry.Timer);

    public TimerInfo? GetTimerInfo(TimerKind kind, int id) => timers.Find(entry => entry.Timer.TimerKind == kind && entry.Timer.Id == id).Timer;

    /// <summary>The remaining time of a timer as a text; without an id, of the one of its kind that ends last. None without a timer.</summary>
    /// <param name="showZero">Otherwise a second is added, so that the last one shows 1.</param>
    public string? GetTimerValueInString(TypeFormatTime type, TimerKind kind, int id = 0, bool shortFormat = false, bool showZero = false)
    {
        var timer = id != 0 ? GetTimerInfo(kind, id) : GetTimerInfo(kind).OrderBy(one => one.FinishTime).LastOrDefault();
        if (timer == null)
            return null;

        var span = timer.FinishTime - Game.ServerTime + TimeSpan.FromSeconds(showZero ? 0 : 1);
        return shortFormat ? span.ToTimeStringShort(type, 2) : span.ToTimeString(type);
    }

    protected override void OnPreinitialize()
    {
        onUpdate = new(Lifetime);
        onTimerIsOver = new(Lifetime);
        events.OnUpdate.Subscribe(Lifetime, Update);
        events.OnPause.Subscribe(Lifetime, paused =>
        {
            if (paused)
                serverTimeUpdated = false;
            else
                AskServerTime();
        });
    }

    protected override void OnInitialize()
    {
        serverTimeUpdated = true;
        rpcController.OnNetworkStateChanged.Subscribe(Lifetime, state =>
        {
            if (state == NetworkState.Ok)
                AskServerTime();
        });
    }

    /// <summary>Any answer of the server brings its time along, before it arrives here.</summary>
    void AskServerTime() => rpcController.RequestState(new PingRequest(), AskServerTime).Subscribe(answer => serverTimeUpdated |= answer.IsSuccess);

    void RunWhen(Lifetime lifetime, Func<bool> isDue, Action action)
    {
        var waiting = lifetime.DefineNested();
        onUpdate.Subscribe(waiting.Lifetime, () =>
        {
            // A signal may still call a handler whose lifetime has ended during this firing.
            if (waiting.IsTerminated || !isDue())
                return;

            waiting.Terminate();
            action();
        });
    }

    void Update()
    {
        onUpdate.Fire();
        if (timers.Count == 0)
            return;

        counter += Clock.FrameTime;
        if (counter <= CheckPeriod || !serverTimeUpdated)
            return;

        counter -= CheckPeriod;

        // A server on this machine uses this machine's clock. When that is put back, the ends of all timers are wrong: they end now, and their owners ask anew.
        var wasPutBack = Game.ServerTime + LargestCorrection < lastCheck;
        lastCheck = Game.ServerTime;
        foreach (var (timer, kind) in timers.ToArray())
            Check(timer, kind, wasPutBack ? DateTime.MaxValue : lastCheck);
    }

    void Check(TimerInfo timer, TimerKind kind, DateTime now)
    {
        if (timer.Events.Count > 0 && timer.Events[0].Time <= now)
            timer.InvokeEvent(timer.Events[0]);
        if (timer.FinishTime > now)
            return;

        // An action or a listener that was called meanwhile may have removed the timer.
        var index = timers.FindIndex(entry => entry.Kind == kind && entry.Timer.FinishTime == timer.FinishTime);
        if (index < 0)
            return;

        timers.RemoveAt(index);
        onTimerIsOver.Fire(TimerAction.Finished, timer);
    }

    /// <summary>A moment from which real time is measured.</summary>
    public readonly struct TimeMark(int startTick)
    {
        public TimeSpan Time => TimeSpan.FromMilliseconds(unchecked(Clock.Ticks - startTick));
    }

    sealed class TimeScale(float scale)
    {
        public float Scale => scale;
    }
}
