using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.DamageSystems;

/// <summary>Burning: a hurt now and then, until the fire is out. A stream of hits keeps it alive.</summary>
public sealed class FireDamageSystem : CountdownSystem<FireDamageComponent>
{
    protected override ITable<FireDamageComponent> TableOf(GameState gameState) => gameState.Enemies.FireDamage;

    protected override ref int TicksOf(ref FireDamageComponent fire) => ref fire.Ticks;

    protected override void Run(GameState gameState, EntityId enemy, ref FireDamageComponent fire)
    {
        if (Period.IsOver(ref fire.DelayToDamage, gameState.DescriptionsProvider.Constants.FireDelayToDamage))
            StatusHelper.Hurt(gameState, enemy, DamageAbility.Fire, fire.Damage);
    }
}
