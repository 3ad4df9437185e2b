using Game.Analytics;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Outputs;

namespace Game.Sessions;

/// <summary>
/// For developers: writes the last few shots and blows that the hero dealt and took to where the battle's display reads them, each in the
/// place of the oldest.
/// </summary>
public sealed class DebugBattleStatisticsController : Controller
{
    const int BufferLength = 5;

    [Inject] readonly OutputAnalyticsProxy relay = null!;
    [Inject] readonly WorldViewController view = null!;
    [Inject] readonly World world = null!;

    int doneCount, takenCount;

    protected override void OnInitialize() => relay.OnOutput.Subscribe(Lifetime, output =>
    {
        if (output is not DamageOutput { Kind: DamageKind.Ranged or DamageKind.Melee } hit || view.Actors.Player is not { } hero) return;
        if (hit.Attacker != hero.UniqueId && hit.Target != hero.UniqueId) return;

        var state = world.State;
        if (state.DamageDoneBuffer.Length == 0)
        {
            state.DamageDoneBuffer = new int[BufferLength];
            state.DamageTakenBuffer = new int[BufferLength];
        }

        if (hit.Attacker == hero.UniqueId) state.DamageDoneBuffer[doneCount++ % BufferLength] = hit.Damage;
        if (hit.Target == hero.UniqueId) state.DamageTakenBuffer[takenCount++ % BufferLength] = hit.Damage;
    });
}
