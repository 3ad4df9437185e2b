using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Components.Players.CircleAbilities;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Players.Circles;

/// <summary>A pair of orbs deals a share of the hero's plain damage.</summary>
public abstract class CircleSystem<T>(PlayerPassiveAbility ability, DamageAbility element) : OrbitSystem<T>(ability, element) where T : struct, IBallsComponent
{
    protected override float DegreesPerTick(ConstantDescription constants) => constants.CircleAbilityRotationDegreePerTick;

    protected override (int Damage, int Strength) ForceOf(GameState gameState, EntityId hero)
    {
        var strength = Player.DamageWithoutAbilities(gameState, hero);
        return ((int)(gameState.DescriptionsProvider.Constants.CircleAbilityDamagePercent * strength), strength);
    }

    protected override CircleAbilityBaseOutput Report(GameOutput outputs, in T orbs)
    {
        var output = outputs.Enqueue<PlayerCircleAbilityOutputChanged>();
        output.Distance = orbs.Distance;
        return output;
    }
}

public sealed class LightningCircleSystem() : CircleSystem<LightningCirclesComponent>(PlayerPassiveAbility.LightningCircle, DamageAbility.Lightning);

public sealed class FireCircleSystem() : CircleSystem<FireCirclesComponent>(PlayerPassiveAbility.FireCircle, DamageAbility.Fire);

public sealed class FreezeCircleSystem() : CircleSystem<FreezeCirclesComponent>(PlayerPassiveAbility.FreezeCircle, DamageAbility.Freeze);

public sealed class PoisonCircleSystem() : CircleSystem<PoisonCirclesComponent>(PlayerPassiveAbility.PoisonCircle, DamageAbility.Poison);
