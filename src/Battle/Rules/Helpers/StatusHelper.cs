using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>What the four elements do to an enemy, whether an arrow, an orb, a blade or an armour brings them.</summary>
static class StatusHelper
{
    /// <summary>Starts the statuses of these elements. For a burn or a poison that runs already, the time begins anew, but it gets no stronger.</summary>
    /// <param name="strength">the damage of which each status deals its share</param>
    public static void Apply(GameState state, EntityId enemy, DamageAbility elements, int strength)
    {
        var enemies = state.Enemies;
        var constants = state.DescriptionsProvider.Constants;
        if ((elements & DamageAbility.Fire) != 0)
        {
            if (!enemies.FireDamage.TryGet(enemy, out var fire))
            {
                fire.DelayToDamage = constants.FireDelayToDamage;
                fire.Damage = (int)(constants.PlayerFireDamagePercent * strength);
            }
            enemies.FireDamage[enemy] = fire with { Ticks = constants.FireTicks };
        }

        if ((elements & DamageAbility.Poison) != 0)
        {
            if (!enemies.PoisonDamage.TryGet(enemy, out var poison))
            {
                poison.DelayToDamage = constants.PoisonDelayToDamage;
                poison.Damage = (int)(constants.PlayerPoisonDamagePercent * strength);
            }
            enemies.PoisonDamage[enemy] = poison with { Ticks = constants.PoisonTicks };
        }

        if ((elements & DamageAbility.Freeze) != 0)
            FreezeHelper.FreezeEnemy(state, enemy);
        if ((elements & DamageAbility.Lightning) != 0)
            enemies.LightningDamage[enemy] = new LightningDamageComponent { Damage = (int)(constants.PlayerLightningDamagePercent * strength) };
    }

    /// <summary>Starts the statuses of these elements anew: a burn or a poison that runs already makes way for the new one.</summary>
    public static void Replace(GameState state, EntityId enemy, DamageAbility elements, int strength)
    {
        if ((elements & DamageAbility.Fire) != 0)
            state.Enemies.FireDamage.Delete(enemy);
        if ((elements & DamageAbility.Poison) != 0)
            state.Enemies.PoisonDamage.Delete(enemy);
        Apply(state, enemy, elements, strength);
    }

    /// <summary>Damage that starts no further status and that nobody gets the credit for.</summary>
    public static void Hurt(GameState state, EntityId enemy, DamageAbility element, int damage, EntityId parent = default)
    {
        var hit = new DamageInfo { Ability = element, Damage = damage, PureDamage = damage, Parent = parent, Kind = DamageKind.Ability };
        state.Damages.GenerateDamage(enemy, hit, state.Enemies.Positions[enemy].Position, ActorType.Player, EntityId.Empty);
    }
}
