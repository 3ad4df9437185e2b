using System.Collections.Concurrent;
using Kalvo.Engine;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Worlds;

/// <summary>
/// Keeps the engine behind a queue of actions, so that either the main thread or a worker can run it. The main thread sees only
/// what was copied out after a step: tick, exit reason and outputs. One lock stands round every call of the engine.
/// </summary>
public sealed class WorldThreadEngine
{
    readonly Lifetime lifetime;
    readonly ISynchronizationContext mainThread;
    readonly Engine engine;
    readonly Lock gate = new();
    readonly ConcurrentQueue<ThreadAction> actions = [];
    readonly Queue<Output> outputs = [], handled = [];
    readonly SemaphoreSlim wakes = new(0), copies = new(0);
    Thread? worker;
    bool isWorkerBusy;

    public WorldThreadEngine(Lifetime lifetime, EngineConfiguration configuration, ISynchronizationContext mainThread)
    {
        this.lifetime = lifetime;
        this.mainThread = mainThread;
        engine = new Engine(configuration);
        Tick = engine.Tick;
        lifetime.AddAction(Stop);
    }

    public int Tick { get; private set; }
    public ExitReason ExitState { get; private set; }
    public EngineState State => (EngineState)engine.State;
    public bool IsSnapshot => engine.Configuration.Environment.IsSnapshot();

    /// <summary>The worker runs the engine, and the outputs of a tick come one tick later or more.</summary>
    public bool IsMultiThread { get; set; }

    public bool IsEmpty => outputs.Count == 0;

    public Output Dequeue() => outputs.Dequeue();

    /// <summary>The output stays as it is until the next step has run.</summary>
    public void ReleaseToPool(Output output) => handled.Enqueue(output);

    public void AddInput(Input input) => actions.Enqueue(new(static (engine, action) => engine.Inputs.AddInput(action.Input!), NeedUpdate: false, input));

    public void AddInputNext(Input input, int after) => actions.Enqueue(new(static (engine, action) =>
    {
        action.Input!.Tick = engine.Tick + action.Ticks + 1;
        engine.Inputs.AddInput(action.Input);
    }, NeedUpdate: false, input, after));

    public void StartOver() => actions.Enqueue(new(static (engine, _) => engine.StartOver(-1), NeedUpdate: true));

    public void Continue() => actions.Enqueue(new(static (engine, _) => engine.State.Continue(), NeedUpdate: true));

    /// <summary>Runs what was queued, then the engine up to the tick.</summary>
    public void FastForward(int tick)
    {
        // The caller counts from the last tick that came back, so more requests would only pile up behind a slow worker.
        if (IsMultiThread && isWorkerBusy)
            return;

        actions.Enqueue(new(static (engine, action) => engine.FastForward(action.Ticks), NeedUpdate: true, Ticks: tick));
        if (IsMultiThread)
        {
            WakeWorker();
            return;
        }

        RunActions(untilUpdate: false);
        CopyResults();
    }

    public EngineSnapshot Snapshot()
    {
        lock (gate)
            return engine.Snapshot();
    }

    void RunActions(bool untilUpdate)
    {
        lock (gate)
        {
            while (!lifetime.IsTerminated && actions.TryDequeue(out var action))
            {
                action.Action(engine, action);
                if (untilUpdate && action.NeedUpdate)
                    return;
            }
        }
    }

    void CopyResults()
    {
        lock (gate)
        {
            Tick = engine.Tick;
            ExitState = engine.State.ExitState;
            while (!engine.Outputs.IsEmpty)
                outputs.Enqueue(engine.Outputs.Dequeue());
            while (handled.TryDequeue(out var output))
                engine.Outputs.ReleaseToPool(output);
        }
    }

    void WakeWorker()
    {
        if (worker == null)
        {
            worker = new Thread(Work) { IsBackground = true, Name = "battle engine" };
            worker.Start();
        }

        isWorkerBusy = true;
        wakes.Release();
    }

    void Work()
    {
        try
        {
            for (wakes.Wait(); !lifetime.IsTerminated; wakes.Wait())
            {
                RunActions(untilUpdate: true);
                mainThread.Post(_ =>
                {
                    CopyResults();
                    isWorkerBusy = false;
                    copies.Release();
                }, null);
                copies.Wait();
            }
        }
        catch (Exception exception)
        {
            mainThread.Post(_ => Log.Exception(exception), null);
        }
    }

    // The behaviour graphs serve one battle at a time, and the next one may begin at once.
    void Stop()
    {
        wakes.Release();
        copies.Release();
        lock (gate)
            engine.Configuration.Providers.ResetGraphs(State.GameState);
    }

    /// <summary>Carries its arguments along, so that a tick makes no closures.</summary>
    /// <param name="NeedUpdate">It advances or resets the engine: the results are copied before the worker goes on.</param>
    readonly record struct ThreadAction(Action<Engine, ThreadAction> Action, bool NeedUpdate, Input? Input = null, int Ticks = 0);
}
