using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Components.Players.CircleAbilities;
using Kalvo.Engine.Game.Components.Players.SwordAbilities;

namespace Kalvo.Engine.Game.Managers;

/// <summary>The heroes. Their tables are emptied in this order when one is deleted: body, swords, circles, shield.</summary>
public sealed class PlayerEntityManager : GameEntityManager
{
    public readonly ITable<PlayerComponent> Players;
    public readonly ITable<ActorTypeComponent> ActorTypes;
    public readonly ITable<PositionComponent> Positions;
    public readonly ITable<MoveIntentComponent> MoveIntent;
    public readonly ITable<PlayerStopAttackComponent> StopAttacks;
    public readonly ITable<PhysicComponent> Physics;
    public readonly ITable<PlayerAbilitiesComponent> Abilities;
    public readonly ITable<TargetComponent> Targets;
    public readonly ITable<PlayerAttackComponent> Attacks;
    public readonly ITable<WeaponComponent> Weapons;
    public readonly ITable<HealthComponent> Healths;
    public readonly ITable<DieComponent> Dies;
    public readonly ITable<PlayerExperienceComponent> Experiences;
    public readonly ITable<PlayerCoinsComponent> Coins;
    public readonly ITable<PlayerMeleeContactDamageCoolDownComponent> ContactDamageCoolDowns;
    public readonly ITable<PlayerReviveComponent> Revives;
    public readonly ITable<FreezeSwordComponent> FreezeSwords;
    public readonly ITable<FireSwordComponent> FireSwords;
    public readonly ITable<PoisonSwordComponent> PoisonSwords;
    public readonly ITable<LightningSwordComponent> LightningSwords;
    public readonly ITable<FireCirclesComponent> FireCircles;
    public readonly ITable<FreezeCirclesComponent> FreezeCircles;
    public readonly ITable<PoisonCirclesComponent> PoisonCircles;
    public readonly ITable<LightningCirclesComponent> LightningCircles;
    public readonly ITable<MultishootComponent> MultiShot;
    public readonly ITable<ImmortalStarComponent> ImmortalStars;
    public readonly ITable<ImmortalOnStartComponent> ImmortalOnStart;
    public readonly ITable<ImmortalAfterDamageComponent> ImmortalAfterDamage;
    public readonly ITable<ImmortalComponent> Immortals;
    public readonly ITable<RemainingTickToDamageComponent> RemainingTickToDamage;
    public readonly ITable<ShieldComponent> Shields;
    public readonly ITable<ReceivedDamageComponent> ReceivedDamage;
    public readonly ITable<PlayerAttackInfoComponent> AttackInfos;
    public readonly ITable<PlayerDefenseInfoComponent> DefenseInfos;
    public readonly ITable<PlayerPlayerInfoComponent> PlayerInfos;
    public readonly ITable<PlayerDamageDecreaseComponent> DamageDecrease;
    public readonly ITable<PlayerLastChanceComponent> LastChance;
    public readonly ITable<IncreaseDamageAfterAttackComponent> IncreaseDamage;
    public readonly ITable<IncreaseCritAfterAttackComponent> IncreaseCritical;
    public readonly ITable<IncreaseAttackSpeedOnStartComponent> IncreaseAttackSpeed;

    public PlayerEntityManager(GameState state) : base(state)
    {
        Register(out Players);
        Register(out ActorTypes);
        Register(out Positions);
        Register(out MoveIntent);
        Register(out StopAttacks);
        Register(out Physics, new PhysicComponentHook(state));
        Register(out Abilities);
        Register(out Targets);
        Register(out Attacks);
        Register(out Weapons);
        Register(out Healths);
        Register(out Dies);
        Register(out Experiences);
        Register(out Coins);
        Register(out ContactDamageCoolDowns);
        Register(out Revives);
        Register(out FreezeSwords, new FreezeSwordComponent.Hook(state));
        Register(out FireSwords, new FireSwordComponent.Hook(state));
        Register(out PoisonSwords, new PoisonSwordComponent.Hook(state));
        Register(out LightningSwords, new LightningSwordComponent.Hook(state));
        Register(out FireCircles, new FireCirclesComponent.Hook(state));
        Register(out FreezeCircles, new FreezeCirclesComponent.Hook(state));
        Register(out PoisonCircles, new PoisonCirclesComponent.Hook(state));
        Register(out LightningCircles, new LightningCirclesComponent.Hook(state));
        Register(out MultiShot);
        Register(out ImmortalStars);
        Register(out ImmortalOnStart);
        Register(out ImmortalAfterDamage);
        Register(out Immortals);
        Register(out RemainingTickToDamage);
        Register(out Shields, new ShieldComponent.Hook(state));
        Register(out ReceivedDamage);
        Register(out AttackInfos);
        Register(out DefenseInfos);
        Register(out PlayerInfos);
        Register(out DamageDecrease);
        Register(out LastChance);
        Register(out IncreaseDamage);
        Register(out IncreaseCritical);
        Register(out IncreaseAttackSpeed);
    }

    /// <summary>The hero of that player, or the empty id.</summary>
    public EntityId GetEntityId(PlayerIndex playerIndex)
    {
        foreach (var player in this)
            if (Players.TryGet(player, out var component) && component.PlayerIndex == playerIndex)
                return player;
        return EntityId.Empty;
    }
}
