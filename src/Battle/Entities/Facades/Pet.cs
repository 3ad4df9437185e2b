using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Entities;

/// <summary>One pet of a hero. Its behaviour decides when and how it attacks; here that becomes bullets or lines.</summary>
public static class Pet
{
    public static PetComponent PetComponent(GameState gameState, EntityId pet) => gameState.Pets.Pets[pet];

    public static PetDescription Description(GameState gameState, EntityId pet) =>
        gameState.DescriptionsProvider.GetPet(PetComponent(gameState, pet).Id)!;

    /// <summary>Attacks an enemy where it stands, critically by the pet's chance.</summary>
    public static void Attack(GameState gameState, EntityId pet, EntityId target, in AttackDef attack)
    {
        var bullet = gameState.DescriptionsProvider.RequireBullet(attack.BulletId);
        var aim = new Aim(pet, ActorType.Pet, target, gameState.Pets.Positions[pet].Position, gameState.Enemies.Positions[target].Position);
        var damage = RollDamage(gameState, pet, attack);

        if (bullet.Type == BulletType.Line)
        {
            AttackWithLines(gameState, aim, damage with { Kind = DamageKind.Ranged }, attack);
        }
        else
        {
            var shot = attack.ToShot(bullet, aim, damage with { Kind = attack.DamageKind, DamageDuration = bullet.DamageDuration });
            gameState.Bullets.Attack(shot, attack.WeaponAbility, attack.AfterDeathAbility);
        }

        gameState.Output.ReportShot(aim.From, aim.To);
    }

    /// <summary>Parallel lines, offset apart, with their middle on the line between the points.</summary>
    public static void CreateLines(GameState gameState, Point2F from, Point2F to, int count, float offset, in GenerateDamageInfo damage, in AttackDef attack)
    {
        Volley.CheckCount(count);
        for (var i = 0; i < count; i++)
        {
            var (start, end) = Volley.Parallel(from, to, i, count, offset);
            gameState.AttackLines.CreateLine(start, end, ActorType.Pet, damage, attack);
        }
    }

    /// <inheritdoc cref="Enemy.GetPoint"/>
    public static Point2F GetPoint(Point2F start, Point2F end, float angle) => Enemy.GetPoint(start, end, angle);

    static GenerateDamageInfo RollDamage(GameState gameState, EntityId pet, in AttackDef attack)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var component = PetComponent(gameState, pet);
        var level = Description(gameState, pet).Levels[component.Level];
        var criticalBoosts = gameState.Players.Abilities[component.Owner].Count(PlayerPassiveAbility.SpiritCriticalBoost);
        var criticalChance = level.IncreaseCriticalDamageChancePercent + criticalBoosts * constants.SpiritCriticalChancePercent;
        return new GenerateDamageInfo
        {
            CriticalChange = criticalChance,
            CriticalDamagePercent = level.IncreaseCriticalDamagePercent + criticalBoosts * constants.SpiritCriticalBoostPercent,
            IsCritical = gameState.Random.NextBool(criticalChance),
            Abilities = attack.DamageAbility,
            Damage = attack.Damage,
        };
    }

    // Unlike those of an enemy, a pet's diagonals do not fan out: they all run at 45 degrees, side by side.
    static void AttackWithLines(GameState gameState, Aim aim, GenerateDamageInfo damage, AttackDef attack)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var weapon = attack.WeaponAbility;
        Create(aim.To, weapon.Front);
        CreatePair(45f, weapon.FrontDiagonals);
        CreatePair(90f, weapon.Sides);
        CreatePair(135f, weapon.BackDiagonals);
        Create(aim.Turned(180f), weapon.Back);
        if (weapon.MultiShot <= 0)
            return;

        gameState.Pets.Multishoot[aim.Attacker] = new MultishootComponent
        {
            LineDefinition = new() { Attack = attack, StartPosition = aim.From, TargetPosition = aim.To, Actor = ActorType.Pet, Damage = damage },
            Type = MultishootType.Line,
            Ticks = constants.MultiShotDelayTicks,
            Count = weapon.MultiShot,
            TotalTicks = constants.MultiShotDelayTicks,
        };

        void CreatePair(float angle, int count)
        {
            Create(aim.Turned(angle), count);
            Create(aim.Turned(-angle), count);
        }

        void Create(Point2F to, int count) => CreateLines(gameState, aim.From, to, count, constants.ShotOffset, damage, attack);
    }
}
