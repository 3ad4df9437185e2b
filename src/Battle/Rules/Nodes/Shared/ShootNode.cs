using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Pet = Kalvo.Engine.Game.Entities.Pet;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>Fires one volley. The numbers that these fields leave free belong to the further fields of enemies and pets.</summary>
    [Category(Categories.Behaviours)]
    public abstract class ShootNode<TInfo> : ActorNode<TInfo> where TInfo : class
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Success = new();

        /// <summary>The cone in which the shots scatter, in degrees.</summary>
        [Slot(2)] public readonly InputSlot<float> AttackAngel = new();
        [Slot(3)] public readonly InputSlot<float> TargetRadius = new();
        [Slot(4)] public readonly OutputFlow Fail = new();

        [Field(0)] public MoveAbility MoveAbility;
        [Field(1)] public float DistancePerSecond;
        [Field(2)] public float Weight;
        [Field(3)] public int BulletId;
        [Field(4)] public int DamageOffset;
        [Field(5)] public AttackFocusType AttackFocus;
        [Field(6)] public AttackType AttackType;

        [Field(10)] public int MultiShot;
        [Field(11)] public int Front;
        [Field(12)] public int Back;
        [Field(13)] public int Sides;
        [Field(14)] public int FrontDiagonals;
        [Field(15)] public int BackDiagonals;

        [Field(16)] public int Piercing;
        [Field(17)] public int BouncyWalls;
        [Field(18)] public int Ricochet;

        protected abstract bool CanShoot(TInfo actor, GameState state);

        /// <summary>Adds the damage and the other values that this kind of actor has, and fires.</summary>
        protected abstract void Shoot(TInfo actor, GameState state, AttackDef attack);

        protected sealed override void Execute(TInfo actor, ExecuteContext context)
        {
            var canShoot = CanShoot(actor, context.GameState);
            if (canShoot)
                Shoot(actor, context.GameState, Describe(context));
            context.Next(canShoot ? Success : Fail);
        }

        AttackDef Describe(ExecuteContext context) => new()
        {
            MoveAbility = MoveAbility, DistancePerSecond = DistancePerSecond, Weight = Weight, BulletId = BulletId,
            DamageKind = DamageKind.Ranged, AttackType = AttackType,
            Aimed = AttackFocus, AttackRadius = AttackAngel.Read(context), TargetRadius = TargetRadius.Read(context),
            BouncyWalls = BouncyWalls, Piercing = Piercing, Ricochet = Ricochet,
            WeaponAbility =
            {
                MultiShot = MultiShot, Front = Front, Back = Back, Sides = Sides, FrontDiagonals = FrontDiagonals, BackDiagonals = BackDiagonals,
            },
        };
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours
{
    /// <summary>Shoots at the fixed aim or, without one, at the target.</summary>
    [Graph("Enemy"), ExecuteImmediately]
    public sealed class RangeAttackToTargetNode : ShootNode<EnemyInfo>
    {
        [Field(7)] public float SinusoidBackDistance;
        [Field(8)] public float SinusoidWidth;
        [Field(9)] public float SinusoidFrequency = 1f;
        [Field(30)] public float SinusoidFullWidthByDistance = 5f;

        /// <summary>Another bullet is let loose where one ends; the fields that begin with Death are its own.</summary>
        [Field(19)] public bool Exist;
        [Field(20)] public int DeathBulletId;
        [Field(21)] public int DeathMultiShot;
        [Field(22)] public int DeathFront;
        [Field(23)] public int DeathBack;
        [Field(24)] public int DeathSides;
        [Field(25)] public int DeathFrontDiagonals;
        [Field(26)] public int DeathBackDiagonals;

        [Field(31)] public bool Return;
        [Field(32)] public bool UseCustomDirection;
        [Field(33)] public float DirectionInDegrees;
        [Field(34)] public int CustomBulletCount;

        protected override bool CanShoot(EnemyInfo enemy, GameState state) => EnemyNode.AimOf(enemy, state) is not null;

        protected override void Shoot(EnemyInfo enemy, GameState state, AttackDef attack)
        {
            var level = EnemyNode.Level(enemy, state);
            var damage = DamageOffset + (AttackType == AttackType.Melee ? level.MeleeDamage : level.RangedDamage);
            EnemyNode.Attack(enemy, state, attack with
            {
                Damage = DamageHelpers.GetModifiedEnemyDamage(state, damage),
                AfterDeathAbility = LeftBehind(DamageHelpers.GetModifiedEnemyDamage(state, level.BulletAfterAttackDamage)),
                SinusoidBackDistance = SinusoidBackDistance,
                SinusoidWidth = SinusoidWidth,
                SinusoidFrequency = SinusoidFrequency,
                SinusoidFullWidthByDistance = SinusoidFullWidthByDistance,
                BulletReturn = Return,
                UseCustomDirection = UseCustomDirection,
                DirectionInDegrees = DirectionInDegrees,
                BulletCountInCustomDirection = CustomBulletCount,
            });
        }

        BulletAfterDeath LeftBehind(int damage) => new()
        {
            Exist = Exist, BulletId = DeathBulletId, Damage = damage,
            WeaponAbility =
            {
                MultiShot = DeathMultiShot, Front = DeathFront, Back = DeathBack, Sides = DeathSides,
                FrontDiagonals = DeathFrontDiagonals, BackDiagonals = DeathBackDiagonals,
            },
        };
    }
}

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours
{
    /// <summary>Shoots at the target, with the spirit perks of the owner.</summary>
    [Graph("Pet"), ExecuteImmediately]
    public sealed class RangeAttackNode : ShootNode<PetInfo>
    {
        [Field(19)] public bool IsLightning;
        [Field(20)] public bool IsFreeze;
        [Field(21)] public bool IsPoison;
        [Field(22)] public bool IsFire;

        protected override bool CanShoot(PetInfo pet, GameState state) => PetNode.IsReadyToAttack(pet, state);

        protected override void Shoot(PetInfo pet, GameState state, AttackDef attack)
        {
            var multiShots = PetNode.CountPerk(pet, state, PlayerPassiveAbility.SpiritMultiShot);
            var damage = PetNode.Damage(pet, state, DamageOffset);
            attack.Damage = (int)(damage - state.DescriptionsProvider.Constants.SpiritMultishootDecreaseDamage * multiShots * damage);
            attack.DamageAbility = PetNode.Elements(IsLightning, IsFreeze, IsPoison, IsFire);
            attack.WeaponAbility.MultiShot += multiShots;
            attack.WeaponAbility.Front += PetNode.CountPerk(pet, state, PlayerPassiveAbility.SpiritFrontArrow);
            attack.WeaponAbility.FrontDiagonals += PetNode.CountPerk(pet, state, PlayerPassiveAbility.SpiritDiagonalFront);
            Pet.Attack(state, pet.EntityId, pet.StateComponent.TargetId, attack);
        }
    }
}
