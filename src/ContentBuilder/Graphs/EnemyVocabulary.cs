using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Kalvo.Engine.Game.Nodes.Enemies.Behaviours;
using Kalvo.Engine.Game.Nodes.Enemies.Customs;
using Kalvo.Engine.Game.Nodes.Enemies.States;

namespace ContentBuilder.Graphs;

static partial class Vocabularies
{
    const string Directions = "front=Front back=Back sides=Sides front-diagonals=FrontDiagonals back-diagonals=BackDiagonals";

    const string AimLines = "line=DrawLine:yes until=Discard bounces=BouncyWalls look=TrajectoryLineId through-walls=ThroughWalls:yes past-hero=TroughPlayer:yes " + Directions;

    const string Paths = "length=MoveDistance diagonally=MoveDiagonals:yes avoiding=DiscardType";

    public static readonly Vocabulary Enemy = new(
    [
        // Waiting and announcing
        new("wait", typeof(WaitNode), "Delay") { Waits = true },
        new("prepare", typeof(PrepareToAttackNode), "Ticks", "at=Target until=Discard") { Waits = true, Announces = "Ticks" },
        new("follow hero", typeof(FollowTargetNode), "FollowTicks", AimLines) { Waits = true, Announces = "FollowTicks" },
        new("hold aim", typeof(StaticFollowTargetNode), "FollowTicks", AimLines) { Waits = true, Announces = "FollowTicks" },
        new("play", typeof(AnimationNode), "Animation", "for=Ticks") { Waits = true, Announces = "Ticks" },
        new("turn", typeof(RotateToTargetNode)),

        // Moving
        new("find hero", typeof(FindTargetNode), "", "within=DistanceToFindTarget"),
        new("path to hero", typeof(FindPathToTargetNode), "", Paths + " around=RandomRadius partly=Path:Partly and-back=AddReversePath:yes"),
        new("path around", typeof(FindPathToRandomPositionNode), "SearchRadius", Paths),
        new("walk", typeof(MoveNode), "", "speed=MoveDistancePerTick for=MaxMoveTicks until=Discard") { Waits = true },
        new("aim around", typeof(FixTargetPointAroundNode), "", "from=MinRadius to=MaxRadius"),
        new("take off", typeof(JumpNode), "Ticks", "", "Jump:yes") { Waits = true },
        new("land", typeof(JumpNode), "Ticks", "", "Jump:no") { Waits = true },
        new("hide", typeof(HideNode), "", "", "Hide:yes"),
        new("show", typeof(HideNode), "", "", "Hide:no"),
        new("leave reach", typeof(IgnoreToPlayerNode), "", "", "Ignore:yes"),
        new("enter reach", typeof(IgnoreToPlayerNode), "", "", "Ignore:no"),
        new("cross", typeof(MoveAbilityNode), "Ability"),

        // Attacking
        new("contact off", typeof(ContactDamageNode), "", "", "Ignore:yes"),
        new("contact on", typeof(ContactDamageNode), "", "", "Ignore:no"),
        new("strike hero", typeof(MeleeAttackToTargetNode), "", "extra=DamageOffset") { Attacks = true },
        new("strike touched", typeof(MeleeAttackToContactedNode)) { Attacks = true },
        new("shoot", typeof(RangeAttackToTargetNode), "BulletId",
            "speed=DistancePerSecond weight=Weight extra=DamageOffset flat=AttackFocus:Flat melee=AttackType:Melee scatter=AttackAngel miss=TargetRadius "
            + "flying-over=MoveAbility volley=MultiShot piercing=Piercing bounces=BouncyWalls ricochet=Ricochet returning=Return:yes "
            + "wave-width=SinusoidWidth wave-frequency=SinusoidFrequency wave-back=SinusoidBackDistance wave-full=SinusoidFullWidthByDistance "
            + "custom=UseCustomDirection:yes degrees=DirectionInDegrees bullets=CustomBulletCount "
            + "then=DeathBulletId bursting=Exist:yes burst-volley=DeathMultiShot burst-front=DeathFront burst-back=DeathBack burst-sides=DeathSides "
            + "burst-front-diagonals=DeathFrontDiagonals burst-back-diagonals=DeathBackDiagonals " + Directions) { Attacks = true },
        new("beam", typeof(LineAttackNode), "BulletId", "length=Length width=Width for=Ticks after=AttackDelay " + Directions) { Attacks = true, Waits = true, NeverFails = true },
        new("mark places", typeof(PointAttackNode), "PointCount",
            "look=PointAttackId radius=SearchRadius around-hero=SearchFrom:FromPlayer every=SpawnDelay after=AttackDelay size=DamageRadius for=DurationTicks hurting-every=IntervalTicks")
            { HurtsArea = true, Announces = "AttackDelay" },
        new("explode", typeof(EnemyExplosionNode), "", "when=IfNearPlayer after=TicksToDamage size=DamageRange look=PointAttackId for=DamageDuration hurting-every=DamageInterval")
            { HurtsArea = true, Waits = true, Announces = "TicksToDamage" },
        new("blast", typeof(EnemySplashAttackNode), "BulletId", "when=IfNearPlayer after=TicksToDamage size=DamageRange") { HurtsArea = true, Waits = true, Announces = "TicksToDamage" },
        new("call others", typeof(AddEnemiesNode), "", "within=SpawnRadius after=Delay shown=ShowSpawnPoint:yes"),

        // Hazards keep their enemy for good.
        new("run as saw", typeof(SawNode), "", "speed=MoveDistancePerTick hurting-every=DamageCoolDown") { Waits = true },
        new("run as spears", typeof(SpearsNode)) { Waits = true },
        new("run as turret", typeof(ShootingWallNode)) { Waits = true },
        new("report", typeof(AnalyticsNode), "Type"),
    ],
    [
        new("distance", typeof(DistanceToTargetNode), "DistanceToTarget"),
        new("touching-hero", typeof(ContactsNode), "IsContactedWithAnyPlayer"),
        new("touching-target", typeof(ContactsNode), "IsContactedWithTarget"),
        new("children", typeof(EnemyChildrenCountNode), "Count"),
        new("enemies", typeof(EnemyCountNode), "Count", "EnemyId"),
        new("path-length", typeof(EnemyPathDistanceNode), "Distance"),
        new("has-target", typeof(HasTargetNode), "HasTarget"),
        new("health", typeof(HealthNode), "Health"),
        new("full-health", typeof(HealthNode), "TotalHealth"),
        new("burning", typeof(IsBurningNode), "IsBurning"),
        new("frozen", typeof(IsFrozenNode), "IsFrozen"),
        new("shocked", typeof(IsLightningNode), "IsLightning"),
        new("poisoned", typeof(IsPoisonNode), "IsPoison"),
        new("moving", typeof(IsMovingNode), "IsMoving"),
        new("self", typeof(EnemyEntityIdNode), "EntityId"),
        new("target", typeof(TargetEntityIdNode), "EntityId"),
    ]);
}
