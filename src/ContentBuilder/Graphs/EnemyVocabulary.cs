using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Kalvo.Engine.Game.Nodes.Enemies.Behaviours;
using Kalvo.Engine.Game.Nodes.Enemies.Customs;
using Kalvo.Engine.Game.Nodes.Enemies.States;

namespace ContentBuilder.Graphs;

static partial class Vocabularies
{
    const string Directions = " front=Front back=Back sides=Sides front-diagonals=FrontDiagonals back-diagonals=BackDiagonals";

    const string AimLines = "line=DrawLine:yes until=Discard bounces=BouncyWalls look=TrajectoryLineId through-walls=ThroughWalls:yes"
        + " past-hero=TroughPlayer:yes" + Directions;

    const string Paths = "length=MoveDistance diagonally=MoveDiagonals:yes avoiding=DiscardType";
    const string PathsToTarget = Paths + " around=RandomRadius partly=Path:Partly and-back=AddReversePath:yes";
    const string Walking = "speed=MoveDistancePerTick for=MaxMoveTicks until=Discard";

    const string Shots = "speed=DistancePerSecond weight=Weight extra=DamageOffset flat=AttackFocus:Flat melee=AttackType:Melee scatter=AttackAngel"
        + " miss=TargetRadius flying-over=MoveAbility volley=MultiShot piercing=Piercing bounces=BouncyWalls ricochet=Ricochet" + Directions;

    const string EnemyShots = Shots + " returning=Return:yes"
        + " wave-width=SinusoidWidth wave-frequency=SinusoidFrequency wave-back=SinusoidBackDistance wave-full=SinusoidFullWidthByDistance"
        + " custom=UseCustomDirection:yes degrees=DirectionInDegrees bullets=CustomBulletCount"
        + " then=DeathBulletId bursting=Exist:yes burst-volley=DeathMultiShot burst-front=DeathFront burst-back=DeathBack burst-sides=DeathSides"
        + " burst-front-diagonals=DeathFrontDiagonals burst-back-diagonals=DeathBackDiagonals";

    const string Beams = "length=Length width=Width for=Ticks after=AttackDelay";
    const string Blasts = "when=IfNearPlayer after=TicksToDamage size=DamageRange";

    const string Marks = "look=PointAttackId radius=SearchRadius around-hero=SearchFrom:FromPlayer every=SpawnDelay after=AttackDelay"
        + " size=DamageRadius for=DurationTicks hurting-every=IntervalTicks";

    public static readonly Vocabulary Enemy = new(
    [
        // Waiting and announcing
        new("wait", typeof(WaitNode), "Delay") { Lasts = "Delay", Needs = "Delay" },
        new("prepare", typeof(PrepareToAttackNode), "Ticks", "at=Target until=Discard") { Lasts = "Ticks", Warns = true, NeedsTarget = true, Clips = "Attack" },
        new("follow hero", typeof(FollowTargetNode), "FollowTicks", AimLines) { Lasts = "FollowTicks", Warns = true, NeedsTarget = true },
        new("hold aim", typeof(StaticFollowTargetNode), "FollowTicks", AimLines) { Lasts = "FollowTicks", Warns = true, NeedsTarget = true },
        new("play", typeof(AnimationNode), "Animation", "for=Ticks") { Lasts = "Ticks", Warns = true, Needs = "Animation Ticks" },
        new("turn", typeof(RotateToTargetNode)),

        // Moving
        new("find hero", typeof(FindTargetNode), "", "within=DistanceToFindTarget"),
        new("path to hero", typeof(FindPathToTargetNode), "", PathsToTarget) { NeedsTarget = true },
        new("path around", typeof(FindPathToRandomPositionNode), "SearchRadius", Paths) { Needs = "SearchRadius MoveDistance" },
        new("walk", typeof(MoveNode), "", Walking) { Lasts = Verb.AWhile, Needs = "MoveDistancePerTick" },
        new("aim around", typeof(FixTargetPointAroundNode), "", "from=MinRadius to=MaxRadius") { Needs = "MaxRadius" },
        new("take off", typeof(JumpNode), "Ticks") { Sets = ("Jump", true), Lasts = "Ticks", Warns = true, Clips = "JumpIn" },
        new("land", typeof(JumpNode), "Ticks") { Sets = ("Jump", false), Lasts = "Ticks", Clips = "JumpOut" },
        new("hide", typeof(HideNode)) { Sets = ("Hide", true) },
        new("show", typeof(HideNode)) { Sets = ("Hide", false) },
        new("leave reach", typeof(IgnoreToPlayerNode)) { Sets = ("Ignore", true) },
        new("enter reach", typeof(IgnoreToPlayerNode)) { Sets = ("Ignore", false) },
        new("cross", typeof(MoveAbilityNode), "Ability"),

        // Attacking
        new("contact off", typeof(ContactDamageNode)) { Sets = ("Ignore", true) },
        new("contact on", typeof(ContactDamageNode)) { Sets = ("Ignore", false) },
        new("strike hero", typeof(MeleeAttackToTargetNode), "", "extra=DamageOffset") { Attack = Attack.Strike, NeedsTarget = true },
        new("strike touched", typeof(MeleeAttackToContactedNode)) { Attack = Attack.Touch },
        new("shoot", typeof(RangeAttackToTargetNode), "BulletId", EnemyShots) { Attack = Attack.Strike, Needs = "BulletId DistancePerSecond" },
        new("beam", typeof(LineAttackNode), "BulletId", Beams + Directions)
        {
            Attack = Attack.Strike, Delay = "AttackDelay", Lasts = "Ticks", Needs = "BulletId Length Width Ticks", NeverFails = true,
        },
        new("mark places", typeof(PointAttackNode), "PointCount", Marks)
        {
            Attack = Attack.Area, Delay = "AttackDelay", Needs = "PointCount PointAttackId SpawnDelay DamageRadius",
        },
        new("explode", typeof(EnemyExplosionNode), "", Blasts + " look=PointAttackId for=DamageDuration hurting-every=DamageInterval")
        {
            Attack = Attack.Area, Delay = "TicksToDamage", Needs = "IfNearPlayer PointAttackId DamageRange",
        },
        new("blast", typeof(EnemySplashAttackNode), "BulletId", Blasts)
        {
            Attack = Attack.Area, Delay = "TicksToDamage", Needs = "BulletId IfNearPlayer DamageRange",
        },
        new("call others", typeof(AddEnemiesNode), "", "within=SpawnRadius after=Delay shown=ShowSpawnPoint:yes") { Needs = "SpawnRadius" },
        new("report", typeof(AnalyticsNode), "Type"),

        // Hazards stay in these steps for good.
        new("run as saw", typeof(SawNode), "", "speed=MoveDistancePerTick hurting-every=DamageCoolDown")
        {
            Attack = Attack.Touch, Needs = "MoveDistancePerTick",
        },
        new("run as spears", typeof(SpearsNode)) { Attack = Attack.Touch, Clips = "JumpIn JumpOut" },
        new("run as turret", typeof(ShootingWallNode)) { Clips = "Attack" },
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
    ]);
}
