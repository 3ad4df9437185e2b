using Game.Descriptions;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

public enum WorldType
{
    Default = 0,

    /// <summary>A resumed session's last room, which was won and paid already.</summary>
    Restoring = 1,

    /// <summary>A resumed session's room in which the hero had met someone: it is won, but not paid yet.</summary>
    Continue = 2,
}

public sealed record WorldResult(int Gold, int Experience, int[] ArmorsId, int[] WeaponsId, int[] TotemsId, int[] MaterialsId);

/// <summary>A world as the code that loaded it sees it. A listener that comes after its event is called at once.</summary>
public interface IWorldHandler
{
    WorldType WorldType { get; }
    PlayType PlayType { get; }
    ExitReason ExitReason { get; }

    /// <summary>None until the world has been exited.</summary>
    WorldResult? ExitResult { get; }

    bool IsSuccess { get; }
    bool IsFail { get; }
    Lifetime Lifetime { get; }
    MissionLevel MissionLevel { get; }

    /// <summary>The room is won.</summary>
    bool IsFinished { get; }

    bool IsReady { get; }

    void Unload();
    void SubscribeOnReady(Lifetime lifetime, Action<IWorldHandler> listener);
    void SubscribeOnExit(Lifetime lifetime, Action<IWorldHandler> listener);
    void SubscribeOnFinish(Lifetime lifetime, Action<IWorldHandler> listener);
}

public sealed class WorldHandler(Lifetime.Definition definition, MissionLevel missionLevel, WorldType worldType, PlayType playType) : IWorldHandler
{
    readonly Signal<IWorldHandler> onReady = new(definition.Lifetime), onExit = new(definition.Lifetime), onFinish = new(definition.Lifetime);

    public WorldType WorldType => worldType;
    public PlayType PlayType => playType;
    public MissionLevel MissionLevel => missionLevel;
    public Lifetime Lifetime => definition.Lifetime;
    public ExitReason ExitReason { get; private set; }
    public WorldResult? ExitResult { get; private set; }
    public bool IsSuccess => ExitReason == ExitReason.Success;
    public bool IsFail => ExitReason == ExitReason.Fail;
    public bool IsFinished { get; private set; }
    public bool IsReady { get; private set; }

    public void Unload() => definition.Terminate();

    public void SubscribeOnReady(Lifetime lifetime, Action<IWorldHandler> listener) => Subscribe(IsReady, onReady, lifetime, listener);

    public void SubscribeOnExit(Lifetime lifetime, Action<IWorldHandler> listener) => Subscribe(ExitResult != null, onExit, lifetime, listener);

    public void SubscribeOnFinish(Lifetime lifetime, Action<IWorldHandler> listener) => Subscribe(IsFinished, onFinish, lifetime, listener);

    public void ResolveReady()
    {
        IsReady = true;
        onReady.Fire(this);
    }

    public void ResolveExit(ExitOutput output)
    {
        ExitReason = output.Reason;
        ExitResult = new(output.Gold, output.Experience, output.ArmorsId ?? [], output.WeaponsId ?? [], output.TotemsId ?? [], output.MaterialsId ?? []);
        onExit.Fire(this);
    }

    public void ResolveFinish(FinishOutput output)
    {
        IsFinished = true;
        onFinish.Fire(this);
    }

    void Subscribe(bool hasHappened, Signal<IWorldHandler> signal, Lifetime lifetime, Action<IWorldHandler> listener)
    {
        if (hasHappened)
            listener(this);
        else
            signal.Subscribe(lifetime, listener);
    }
}
