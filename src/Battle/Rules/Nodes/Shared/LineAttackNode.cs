using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Pet = Kalvo.Engine.Game.Entities.Pet;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>Makes lines that hurt, and holds the actor while they last: n ticks end on run n + 1.</summary>
    [Category(Categories.Behaviours)]
    public abstract class LineAttackNode<TInfo> : ActorNode<TInfo> where TInfo : class, IActorInfo
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Success = new();
        [Slot(2)] public readonly OutputFlow Fail = new();
        [Slot(3)] public readonly InputSlot<float> Length = new();
        [Slot(4)] public readonly InputSlot<float> Width = new();
        [Slot(5)] public readonly InputSlot<int> Ticks = new();
        [Slot(6)] public readonly InputSlot<int> AttackDelay = new();

        [Field(0)] public int BulletId;

        /// <summary>False makes the node fail.</summary>
        protected abstract bool TryAttack(TInfo actor, ExecuteContext context);

        protected sealed override void OnEnter(InputSlot? slot, TInfo actor, ExecuteContext context) => actor.RemainingTicks = Ticks.Read(context);

        protected sealed override void Execute(TInfo actor, ExecuteContext context)
        {
            if (actor.RemainingTicks < 1)
                context.Next(Success);
            else if (actor.RemainingTicks == Ticks.Read(context) && !TryAttack(actor, context))
                context.Next(Fail);
            else
                actor.RemainingTicks--;
        }

        protected AttackDef Lines(TInfo actor, ExecuteContext context, int damage, WeaponAbility directions) => new()
        {
            BulletId = BulletId,
            Damage = damage,
            DamageKind = DamageKind.Ranged,
            LineWidth = Width.Read(context),
            LineLength = Length.Read(context),
            LineTicks = actor.RemainingTicks,
            LineDelayTicks = AttackDelay.Read(context),
            WeaponAbility = directions,
        };
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours
{
    /// <summary>It never fails: an enemy with nothing to aim at only waits.</summary>
    [Graph("Enemy"), ExecuteImmediately]
    public sealed class LineAttackNode : LineAttackNode<EnemyInfo>
    {
        [Field(1)] public int Front = 1;
        [Field(2)] public int Back;
        [Field(3)] public int Sides;
        [Field(4)] public int FrontDiagonals;
        [Field(5)] public int BackDiagonals;

        protected override bool TryAttack(EnemyInfo enemy, ExecuteContext context)
        {
            var state = context.GameState;
            if (EnemyNode.AimOf(enemy, state) is null)
                return true;

            var damage = DamageHelpers.GetModifiedEnemyRangedDamage(state, enemy.Id, enemy.Level);
            var directions = new WeaponAbility { Front = Front, Back = Back, Sides = Sides, FrontDiagonals = FrontDiagonals, BackDiagonals = BackDiagonals };
            EnemyNode.Attack(enemy, state, Lines(enemy, context, damage, directions));
            return true;
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours
{
    /// <summary>Unlike its shots, a pet's lines get one pair of diagonals at most, and lose no damage to a multishot.</summary>
    [Graph("Pet"), ExecuteImmediately]
    public sealed class LineAttackNode : LineAttackNode<PetInfo>
    {
        [Field(1)] public bool IsLightning;
        [Field(2)] public bool IsFreeze;
        [Field(3)] public bool IsPoison;
        [Field(4)] public bool IsFire;

        protected override bool TryAttack(PetInfo pet, ExecuteContext context)
        {
            var state = context.GameState;
            if (!PetNode.IsReadyToAttack(pet, state))
                return false;

            var attack = Lines(pet, context, PetNode.Damage(pet, state, offset: 0), new WeaponAbility
            {
                MultiShot = PetNode.CountPerk(pet, state, PlayerPassiveAbility.SpiritMultiShot),
                Front = PetNode.CountPerk(pet, state, PlayerPassiveAbility.SpiritFrontArrow) + 1,
                FrontDiagonals = Math.Min(PetNode.CountPerk(pet, state, PlayerPassiveAbility.SpiritDiagonalFront), 1),
            });
            attack.DamageAbility = PetNode.Elements(IsLightning, IsFreeze, IsPoison, IsFire);
            Pet.Attack(state, pet.EntityId, pet.StateComponent.TargetId, attack);
            return true;
        }
    }
}
