using Buddies = Kalvo.Engine.Game.Nodes.Buddies;
using Pets = Kalvo.Engine.Game.Nodes.Pets;

namespace ContentBuilder.Graphs;

static partial class Vocabularies
{
    const string Searching = "within=DistanceToFindTarget through-walls=IgnoreObstacle:yes";
    const string PathsToHero = "length=MoveDistance diagonally=MoveDiagonals:yes";
    const string Elements = " lightning=IsLightning:yes freeze=IsFreeze:yes poison=IsPoison:yes fire=IsFire:yes";

    public static readonly Vocabulary Pet = new(
    [
        new("wait", typeof(Pets.Behaviours.WaitNode), "Delay") { Lasts = "Delay", Needs = "Delay" },
        new("find enemy", typeof(Pets.Behaviours.FindTargetNode), "", Searching),
        new("check hero near", typeof(Pets.Behaviours.IfNearPlayerRadiusNode), "SearchRadius"),
        new("path to hero", typeof(Pets.Behaviours.FindPointInPlayerRadius), "SearchRadius", PathsToHero) { Needs = "SearchRadius MoveDistance" },
        new("walk", typeof(Pets.Behaviours.MoveNode), "", Walking) { Lasts = Verb.AWhile, Needs = "MoveDistancePerTick" },
        new("prepare", typeof(Pets.Behaviours.PrepareToAttackNode), "Ticks", "until=Discard") { Lasts = "Ticks" },
        new("prepare with hero", typeof(Pets.Behaviours.PlayerAttackDelayNode), "", "until=Discard") { Lasts = Verb.AWhile },
        new("beam", typeof(Pets.Behaviours.LineAttackNode), "BulletId", Beams + Elements) { Lasts = "Ticks", Needs = "BulletId Length Width Ticks" },
        new("shoot", typeof(Pets.Behaviours.RangeAttackNode), "BulletId", Shots + Elements) { Needs = "BulletId DistancePerSecond Front" },
    ],
    [
        new("hero-attacks", typeof(Pets.States.IsPlayerAttackNowNode), "IsPlayerAttackNow", "Value"),
    ]);

    public static readonly Vocabulary Buddy = new(
    [
        new("wait", typeof(Buddies.Behaviours.WaitNode), "Delay") { Lasts = "Delay", Needs = "Delay" },
        new("find enemy", typeof(Buddies.Behaviours.FindTargetNode), "", Searching),
        new("check hero near", typeof(Buddies.Behaviours.IfNearPlayerRadiusNode), "SearchRadius"),
        new("check shot from there", typeof(Buddies.Behaviours.CanAttackAndNearPlayerNode), "SearchRadius"),
        new("path to hero", typeof(Buddies.Behaviours.FindPointInPlayerRadiusNode), "SearchRadius", PathsToHero) { Needs = "SearchRadius" },
        new("path to enemy", typeof(Buddies.Behaviours.FindPathToTargetNode), "", PathsToTarget),
        new("path around", typeof(Buddies.Behaviours.FindPathToRandomPositionNode), "SearchRadius", Paths) { Needs = "SearchRadius MoveDistance" },
        new("walk", typeof(Buddies.Behaviours.MoveNode), "", Walking) { Lasts = Verb.AWhile, Needs = "MoveDistancePerTick" },
        new("prepare", typeof(Buddies.Behaviours.PrepareToAttackNode), "", "until=Discard") { Lasts = Verb.AWhile },
        new("shoot", typeof(Buddies.Behaviours.RangeAttackNode)),
    ],
    [
        new("can-shoot", typeof(Buddies.Behaviours.CanAttackEnemyNode), "CanAttack"),
        new("hero-distance", typeof(Buddies.States.DistanceToPlayerNode), "DistanceToPlayer"),
        new("distance", typeof(Buddies.States.DistanceToTargetNode), "DistanceToTarget"),
    ]);
}
