using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Entities;

/// <summary>One pet of a hero. Its behaviour decides when and how it attacks; here that becomes bullets or lines.</summary>
public static class Pet
{
    public static PetComponent PetComponent(GameState gameState, EntityId pet) => gameState.Pets.Pets[pet];

    public static PetDescription Description(GameState gameState, EntityId pet) =>
        gameState.DescriptionsProvider.GetPet(PetComponent(gameState, pet).Id)!;

    public static void Attack(GameState gameState, EntityId pet, EntityId target, in AttackDef attack)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var component = PetComponent(gameState, pet);
        var level = Description(gameState, pet).Levels[component.Level];
        var criticalBoosts = gameState.Players.Abilities[component.Owner].Count(PlayerPassiveAbility.SpiritCriticalBoost);
        Point2F from = gameState.Pets.Positions[pet].Position, to = gameState.Enemies.Positions[target].Position;
        var bullet = gameState.DescriptionsProvider.RequireBullet(attack.BulletId);
        var damage = new GenerateDamageInfo
        {
            CriticalChange = level.IncreaseCriticalDamageChancePercent + criticalBoosts * constants.SpiritCriticalChancePercent,
            CriticalDamagePercent = level.IncreaseCriticalDamagePercent + criticalBoosts * constants.SpiritCriticalBoostPercent,
            Abilities = attack.DamageAbility,
            Damage = attack.Damage,
        };
        damage.IsCritical = gameState.Random.NextFloat() <= damage.CriticalChange;

        if (bullet.Type == BulletType.Line)
        {
            damage.Kind = DamageKind.Ranged;
            AttackWithLines(gameState, pet, from, to, damage, attack);
        }
        else
        {
            damage.Kind = attack.DamageKind;
            damage.DamageDuration = bullet.DamageDuration;
            Shoot(gameState, pet, target, from, to, bullet, damage, attack);
        }

        gameState.Output.ReportShot(from, to);
    }

    /// <summary>Parallel lines, offset apart, with their middle on the line between the points.</summary>
    public static void CreateLines(GameState gameState, Point2F from, Point2F to, int count, float offset, in GenerateDamageInfo damage, in AttackDef attack)
    {
        var across = MathHelpers.Rad2Deg(MathHelpers.GetAngleRadian(from, to)) + 90f;
        var first = MathHelpers.PolarFromDeg(from, (count - 1) * 0.5f * offset, across);
        for (var i = 0; i < count; i++)
        {
            var start = MathHelpers.PolarFromDeg(first, i * offset, across + 180f);
            gameState.AttackLines.CreateLine(start, to + (start - from), ActorType.Pet, damage, attack);
        }
    }

    public static Point2F GetPoint(Point2F start, Point2F end, float angle) => Enemy.GetPoint(start, end, angle);

    static void AttackWithLines(GameState gameState, EntityId pet, Point2F from, Point2F to, in GenerateDamageInfo damage, in AttackDef attack)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var weapon = attack.WeaponAbility;
        CreateLines(gameState, from, to, weapon.Front, constants.ShotOffset, damage, attack);
        CreatePair(weapon.FrontDiagonals, 45f, damage, attack);
        CreatePair(weapon.Sides, 90f, damage, attack);
        CreatePair(weapon.BackDiagonals, 135f, damage, attack);
        CreateLines(gameState, from, GetPoint(from, to, 180f), weapon.Back, constants.ShotOffset, damage, attack);
        if (weapon.MultiShot <= 0) return;

        gameState.Pets.Multishoot[pet] = new MultishootComponent
        {
            LineDefinition = new AttackLineEntityManager.AttackLineDefinition
            {
                Attack = attack, StartPosition = from, TargetPosition = to, Actor = ActorType.Pet, Damage = damage,
            },
            Type = MultishootType.Line,
            Ticks = constants.MultiShotDelayTicks,
            Count = weapon.MultiShot,
            TotalTicks = constants.MultiShotDelayTicks,
        };

        void CreatePair(int count, float angle, in GenerateDamageInfo damage, in AttackDef attack)
        {
            CreateLines(gameState, from, GetPoint(from, to, angle), count, constants.ShotOffset, damage, attack);
            CreateLines(gameState, from, GetPoint(from, to, -angle), count, constants.ShotOffset, damage, attack);
        }
    }

    static void Shoot(GameState gameState, EntityId pet, EntityId target, Point2F from, Point2F to, BulletDescription bullet, in GenerateDamageInfo damage, in AttackDef attack)
    {
        var definition = new BulletDef
        {
            Attacker = pet,
            AttackerActorType = ActorType.Pet,
            BulletId = attack.BulletId,
            Target = target,
            StartPosition = from,
            ExactTargetPosition = to,
            Radius = bullet.Radius,
            DamageRadius = bullet.DamageRadius,
            BouncyWalls = attack.BouncyWalls,
            Piercing = attack.Piercing,
            Ricochet = attack.Ricochet,
            MoveAbility = attack.MoveAbility,
            DistancePerSecond = attack.DistancePerSecond,
            Weight = attack.Weight,
            Damage = damage,
            Aimed = attack.Aimed,
            AttackType = attack.AttackType,
        };
        gameState.Bullets.Attack(definition, attack.WeaponAbility, attack.AfterDeathAbility);
    }
}
