using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players.SwordAbilities;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Players.Swords;

/// <summary>A blade deals what a shot would.</summary>
public abstract class SwordSystem<T>(PlayerPassiveAbility ability, DamageAbility element) : OrbitSystem<T> where T : struct, IComponent
{
    protected override PhysicBody BodyOf(ref T component) => AbilityHelpers.AsSword(ref component).Body;

    protected override float Turn(GameState gameState, ref T component) =>
        AbilityHelpers.AsSword(ref component).Angle += gameState.DescriptionsProvider.Constants.SwordAbilityRotationDegreePerTick;

    protected override void Touch(GameState gameState, EntityId hero, EntityId enemy)
    {
        var damage = Player.GenerateDamage(gameState, hero).Damage;
        Hit(gameState, hero, enemy, damage, element, damage);
    }

    protected override void Report(GameState gameState, EntityId hero, ref T component)
    {
        ref var sword = ref AbilityHelpers.AsSword(ref component);
        var output = gameState.Output.Enqueue<PlayerSwordAbilityOutputChanged>();
        (output.Player, output.Ability, output.Angle) = (hero, ability, sword.Angle);
        (output.Radius, output.Count) = (sword.Radius, sword.Additional + 1);
    }
}

public sealed class LightningSwordSystem() : SwordSystem<LightningSwordComponent>(PlayerPassiveAbility.LightningSword, DamageAbility.Lightning);

public sealed class FireSwordSystem() : SwordSystem<FireSwordComponent>(PlayerPassiveAbility.FireSword, DamageAbility.Fire);

public sealed class FreezeSwordSystem() : SwordSystem<FreezeSwordComponent>(PlayerPassiveAbility.FreezeSword, DamageAbility.Freeze);

public sealed class PoisonSwordSystem() : SwordSystem<PoisonSwordComponent>(PlayerPassiveAbility.PoisonSword, DamageAbility.Poison);
