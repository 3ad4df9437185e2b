using Game.Analytics;
using Game.Utils.Collections;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Sessions;

/// <summary>For developers: the last few shots and blows that the hero dealt and took.</summary>
public sealed class DebugBattleStatisticsController : Controller
{
    public const int BufferLength = 5;

    [Inject] readonly OutputAnalyticsProxy relay = null!;
    [Inject] readonly WorldViewController view = null!;

    readonly CircularBuffer<int> done = new(BufferLength), taken = new(BufferLength);
    Signal<int> onDamageDoneChanged = null!, onDamageTakenChanged = null!;

    public ISignalSubsribe<int> OnDamageDoneChanged => onDamageDoneChanged;
    public ISignalSubsribe<int> OnDamageTakenChanged => onDamageTakenChanged;

    // The oldest first.
    public IEnumerable<int> DamageDoneValues => done;
    public IEnumerable<int> DamageTakenValues => taken;

    protected override void OnPreinitialize()
    {
        onDamageDoneChanged = new(Lifetime);
        onDamageTakenChanged = new(Lifetime);
    }

    protected override void OnInitialize() => relay.OnOutput.Subscribe(Lifetime, output =>
    {
        if (output is not DamageOutput { Kind: DamageKind.Ranged or DamageKind.Melee } hit || view.Actors.Player is not { } hero)
            return;
        if (hit.Attacker == hero.UniqueId)
            Record(done, onDamageDoneChanged, hit.Damage);
        if (hit.Target == hero.UniqueId)
            Record(taken, onDamageTakenChanged, hit.Damage);
    });

    static void Record(CircularBuffer<int> buffer, Signal<int> onChanged, int damage)
    {
        buffer.Enqueue(damage);
        onChanged.Fire(damage);
    }
}

/// <summary>Writes those hits to where the battle's display reads them, each in the place of the oldest.</summary>
public sealed class DebugBattleStatisticsToWorldStateWriter : Controller
{
    const int Length = DebugBattleStatisticsController.BufferLength;

    [Inject] readonly DebugBattleStatisticsController statistics = null!;
    [Inject] readonly World world = null!;

    int doneCount, takenCount;

    protected override void OnInitialize()
    {
        statistics.OnDamageDoneChanged.Subscribe(Lifetime, damage => Change().DamageDoneBuffer[doneCount++ % Length] = damage);
        statistics.OnDamageTakenChanged.Subscribe(Lifetime, damage => Change().DamageTakenBuffer[takenCount++ % Length] = damage);
    }

    WorldState Change()
    {
        var state = world.State;
        state.DamageBufferChangedFrame = Clock.Frame;
        if (state.DamageDoneBuffer.Length > 0)
            return state;

        state.DamageDoneBuffer = new int[Length];
        state.DamageTakenBuffer = new int[Length];
        return state;
    }
}
