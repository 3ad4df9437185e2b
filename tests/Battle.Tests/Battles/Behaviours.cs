/*
 * Describes behaviours as small scripts that GraphText turns into graphs. A script first names its
 * nodes, each with a type and preset values, and then links a port of one to a port of another, as
 * in "find:1 > aim:0"; the start node is linked without being declared. In the scripts for
 * monsters and companions, failed steps lead to a rest node, which waits some ticks and leads back
 * to the beginning, so the behaviour goes on for the whole battle. Shoot puts its argument into
 * the line of the shot node, so a test can add presets there.
 */
using Battle.Tests.Graphs;
using Kalvo.Engine.Descriptions.Graphs;

namespace Battle.Tests.Battles;

/// <summary>What the monsters, traps and companions of the test rooms do.</summary>
static class Behaviours
{
    /// <summary>Runs after the nearest hero; touching it hurts.</summary>
    public static GraphDescription Chase() => GraphText.DescribeWhole("""
        speed FloatNode 0=0.05
        stretch FloatNode 0=1.5
        find Enemies.Behaviours.FindTargetNode!
        path Enemies.Behaviours.FindPathToTargetNode! 1=true
        walk Enemies.Behaviours.MoveNode
        rest Enemies.Behaviours.WaitNode
        ticks IntNode 0=3
        start:0 > find:0
        find:1 > path:0
        find:2 > rest:0
        path:1 > walk:0
        path:2 > rest:0
        stretch:0 > path:3
        speed:0 > walk:4
        walk:1 > rest:0
        walk:2 > rest:0
        ticks:0 > rest:2
        rest:1 > find:0
        """);

    /// <summary>Shoots at the nearest hero, then goes somewhere else.</summary>
    public static GraphDescription Shoot(string shot) => GraphText.DescribeWhole($"""
        speed FloatNode 0=0.05
        stretch FloatNode 0=2
        wind IntNode 0=20
        find Enemies.Behaviours.FindTargetNode!
        aim Enemies.Behaviours.PrepareToAttackNode
        shot Enemies.Behaviours.RangeAttackToTargetNode! 1=5 3={BattleData.EnemyBullet} 11=1 {shot}
        path Enemies.Behaviours.FindPathToRandomPositionNode! 0=true
        walk Enemies.Behaviours.MoveNode
        rest Enemies.Behaviours.WaitNode
        start:0 > find:0
        find:1 > aim:0
        find:2 > rest:0
        wind:0 > aim:3
        aim:1 > shot:0
        aim:2 > rest:0
        shot:1 > path:0
        shot:4 > rest:0
        stretch:0 > path:3
        stretch:0 > path:5
        path:1 > walk:0
        path:2 > rest:0
        speed:0 > walk:4
        walk:1 > rest:0
        walk:2 > rest:0
        wind:0 > rest:2
        rest:1 > find:0
        """);

    /// <summary>
    /// One node does all the work here: start leads into it and no link leads out, so there is no
    /// loop through a rest node as in the monsters' scripts. The two presets belong to the node
    /// itself, not to separate FloatNode or IntNode lines.
    /// </summary>
    public static GraphDescription Saw() => GraphText.DescribeWhole("""
        saw Enemies.Customs.SawNode 0=0.08 1=15
        start:0 > saw:0
        """);

    /// <summary>
    /// The node gets no presets, so nothing about the timing of the spears can be tuned in this
    /// text. Damage comes from BattleData.Trap, which sets it in the description.
    /// </summary>
    public static GraphDescription Spears() => GraphText.DescribeWhole("""
        spears Enemies.Customs.SpearsNode
        start:0 > spears:0
        """);

    /// <summary>
    /// No bullet is named here, whereas Shoot and Pet preset one in their shot nodes. A test that
    /// needs another bullet can't get it by changing an id in this script.
    /// </summary>
    public static GraphDescription ShootingWall() => GraphText.DescribeWhole("""
        wall Enemies.Customs.ShootingWallNode
        start:0 > wall:0
        """);

    /// <summary>Stays near its hero and shoots.</summary>
    public static GraphDescription Pet() => GraphText.DescribeWhole($"""
        far FloatNode 0=3
        speed FloatNode 0=0.1
        ticks IntNode 0=15
        find Pets.Behaviours.FindTargetNode!
        aim Pets.Behaviours.PrepareToAttackNode
        shot Pets.Behaviours.RangeAttackNode! 1=10 3={BattleData.Arrow} 11=1
        near Pets.Behaviours.IfNearPlayerRadiusNode!
        path Pets.Behaviours.FindPointInPlayerRadius! 0=true
        walk Pets.Behaviours.MoveNode
        rest Pets.Behaviours.WaitNode
        start:0 > near:0
        far:0 > near:3
        near:1 > find:0
        near:2 > path:0
        far:0 > path:3
        far:0 > path:5
        path:1 > walk:0
        path:2 > rest:0
        speed:0 > walk:4
        walk:1 > near:0
        walk:2 > rest:0
        find:1 > aim:0
        find:2 > rest:0
        ticks:0 > aim:3
        aim:1 > shot:0
        aim:2 > rest:0
        shot:1 > rest:0
        shot:4 > rest:0
        ticks:0 > rest:2
        rest:1 > near:0
        """);

    /// <summary>Stands where it is and shoots.</summary>
    public static GraphDescription Buddy() => GraphText.DescribeWhole("""
        ticks IntNode 0=15
        find Buddies.Behaviours.FindTargetNode!
        aim Buddies.Behaviours.PrepareToAttackNode
        shot Buddies.Behaviours.RangeAttackNode!
        rest Buddies.Behaviours.WaitNode
        start:0 > find:0
        find:1 > aim:0
        find:2 > rest:0
        aim:1 > shot:0
        aim:2 > rest:0
        shot:1 > find:0
        shot:4 > rest:0
        ticks:0 > rest:2
        rest:1 > find:0
        """);
}
