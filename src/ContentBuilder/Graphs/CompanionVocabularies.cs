using Buddies = Kalvo.Engine.Game.Nodes.Buddies;
using Pets = Kalvo.Engine.Game.Nodes.Pets;

namespace ContentBuilder.Graphs;

static partial class Vocabularies
{
    const string Walking = "speed=MoveDistancePerTick for=MaxMoveTicks until=Discard";

    public static readonly Vocabulary Pet = new(
    [
        new("wait", typeof(Pets.Behaviours.WaitNode), "Delay") { Waits = true },
        new("find enemy", typeof(Pets.Behaviours.FindTargetNode), "", "within=DistanceToFindTarget through-walls=IgnoreObstacle:yes"),
        new("check hero near", typeof(Pets.Behaviours.IfNearPlayerRadiusNode), "SearchRadius"),
        new("path to hero", typeof(Pets.Behaviours.FindPointInPlayerRadius), "SearchRadius", "length=MoveDistance diagonally=MoveDiagonals:yes"),
        new("walk", typeof(Pets.Behaviours.MoveNode), "", Walking) { Waits = true },
        new("prepare", typeof(Pets.Behaviours.PrepareToAttackNode), "Ticks", "until=Discard") { Waits = true },
        new("prepare with hero", typeof(Pets.Behaviours.PlayerAttackDelayNode), "", "until=Discard") { Waits = true },
        new("beam", typeof(Pets.Behaviours.LineAttackNode), "BulletId", "length=Length width=Width for=Ticks after=AttackDelay lightning=IsLightning:yes freeze=IsFreeze:yes poison=IsPoison:yes fire=IsFire:yes")
            { Waits = true },
        new("shoot", typeof(Pets.Behaviours.RangeAttackNode), "BulletId",
            "speed=DistancePerSecond weight=Weight extra=DamageOffset flat=AttackFocus:Flat melee=AttackType:Melee scatter=AttackAngel miss=TargetRadius flying-over=MoveAbility "
            + "volley=MultiShot piercing=Piercing bounces=BouncyWalls ricochet=Ricochet lightning=IsLightning:yes freeze=IsFreeze:yes poison=IsPoison:yes fire=IsFire:yes " + Directions),
    ],
    [
        new("hero-attacks", typeof(Pets.States.IsPlayerAttackNowNode), "IsPlayerAttackNow", "Value"),
    ]);

    public static readonly Vocabulary Buddy = new(
    [
        new("wait", typeof(Buddies.Behaviours.WaitNode), "Delay") { Waits = true },
        new("find enemy", typeof(Buddies.Behaviours.FindTargetNode), "", "within=DistanceToFindTarget through-walls=IgnoreObstacle:yes"),
        new("check hero near", typeof(Buddies.Behaviours.IfNearPlayerRadiusNode), "SearchRadius"),
        new("check shot from there", typeof(Buddies.Behaviours.CanAttackAndNearPlayerNode), "SearchRadius"),
        new("path to hero", typeof(Buddies.Behaviours.FindPointInPlayerRadiusNode), "SearchRadius", "length=MoveDistance diagonally=MoveDiagonals:yes"),
        new("path to enemy", typeof(Buddies.Behaviours.FindPathToTargetNode), "", Paths + " around=RandomRadius partly=Path:Partly and-back=AddReversePath:yes"),
        new("path around", typeof(Buddies.Behaviours.FindPathToRandomPositionNode), "SearchRadius", Paths),
        new("walk", typeof(Buddies.Behaviours.MoveNode), "", Walking) { Waits = true },
        new("prepare", typeof(Buddies.Behaviours.PrepareToAttackNode), "", "until=Discard") { Waits = true },
        new("shoot", typeof(Buddies.Behaviours.RangeAttackNode)),
    ],
    [
        new("can-shoot", typeof(Buddies.Behaviours.CanAttackEnemyNode), "CanAttack"),
        new("hero-distance", typeof(Buddies.States.DistanceToPlayerNode), "DistanceToPlayer"),
        new("distance", typeof(Buddies.States.DistanceToTargetNode), "DistanceToTarget"),
    ]);
}
