using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Components.Players.SwordAbilities;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Players.Swords;

/// <summary>A blade deals the damage of a shot.</summary>
public abstract class SwordSystem<T>(PlayerPassiveAbility ability, DamageAbility element) : OrbitSystem<T>(ability, element) where T : struct, IOrbitComponent
{
    protected override float DegreesPerTick(ConstantDescription constants) => constants.SwordAbilityRotationDegreePerTick;

    protected override (int Damage, int Strength) ForceOf(GameState gameState, EntityId hero)
    {
        var damage = Player.GenerateDamage(gameState, hero).Damage;
        return (damage, damage);
    }

    protected override CircleAbilityBaseOutput Report(GameOutput outputs, in T blade) => outputs.Enqueue<PlayerSwordAbilityOutputChanged>();
}

public sealed class LightningSwordSystem() : SwordSystem<LightningSwordComponent>(PlayerPassiveAbility.LightningSword, DamageAbility.Lightning);

public sealed class FireSwordSystem() : SwordSystem<FireSwordComponent>(PlayerPassiveAbility.FireSword, DamageAbility.Fire);

public sealed class FreezeSwordSystem() : SwordSystem<FreezeSwordComponent>(PlayerPassiveAbility.FreezeSword, DamageAbility.Freeze);

public sealed class PoisonSwordSystem() : SwordSystem<PoisonSwordComponent>(PlayerPassiveAbility.PoisonSword, DamageAbility.Poison);
