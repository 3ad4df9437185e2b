using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.DamageSystems;

/// <summary>Poison works like fire, at its own pace.</summary>
public sealed class PoisonDamageSystem : CountdownSystem<PoisonDamageComponent>
{
    protected override ITable<PoisonDamageComponent> TableOf(GameState gameState) => gameState.Enemies.PoisonDamage;

    protected override ref int TicksOf(ref PoisonDamageComponent poison) => ref poison.Ticks;

    protected override void Run(GameState gameState, EntityId enemy, ref PoisonDamageComponent poison)
    {
        if (Period.IsOver(ref poison.DelayToDamage, gameState.DescriptionsProvider.Constants.PoisonDelayToDamage))
            StatusHelper.Hurt(gameState, enemy, DamageAbility.Poison, poison.Damage);
    }
}
