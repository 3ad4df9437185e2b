using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players.CircleAbilities;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Players.Circles;

/// <summary>A pair of orbs deals a share of the hero's plain damage.</summary>
public abstract class CircleSystem<T>(PlayerPassiveAbility ability, DamageAbility element) : OrbitSystem<T> where T : struct, IComponent
{
    protected override PhysicBody BodyOf(ref T component) => AbilityHelpers.AsCircle(ref component).Body;

    protected override float Turn(GameState gameState, ref T component) =>
        AbilityHelpers.AsCircle(ref component).Angle += gameState.DescriptionsProvider.Constants.CircleAbilityRotationDegreePerTick;

    protected override void Touch(GameState gameState, EntityId hero, EntityId enemy)
    {
        var strength = Player.DamageWithoutAbilities(gameState, hero);
        Hit(gameState, hero, enemy, (int)(gameState.DescriptionsProvider.Constants.CircleAbilityDamagePercent * strength), element, strength);
    }

    protected override void Report(GameState gameState, EntityId hero, ref T component)
    {
        ref var circle = ref AbilityHelpers.AsCircle(ref component);
        var output = gameState.Output.Enqueue<PlayerCircleAbilityOutputChanged>();
        (output.Player, output.Ability, output.Angle) = (hero, ability, circle.Angle);
        (output.Distance, output.Radius, output.Count) = (circle.Distance, circle.Radius, circle.Additional + 1);
    }
}

public sealed class LightningCircleSystem() : CircleSystem<LightningCirclesComponent>(PlayerPassiveAbility.LightningCircle, DamageAbility.Lightning);

public sealed class FireCircleSystem() : CircleSystem<FireCirclesComponent>(PlayerPassiveAbility.FireCircle, DamageAbility.Fire);

public sealed class FreezeCircleSystem() : CircleSystem<FreezeCirclesComponent>(PlayerPassiveAbility.FreezeCircle, DamageAbility.Freeze);

public sealed class PoisonCircleSystem() : CircleSystem<PoisonCirclesComponent>(PlayerPassiveAbility.PoisonCircle, DamageAbility.Poison);
