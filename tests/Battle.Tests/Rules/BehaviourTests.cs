using Battle.Tests.Battles;
using Battle.Tests.Graphs;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Rules;

public class BehaviourTests
{
    const int Actor = 2;

    readonly Room room = new() { Player = { Health = 100_000, TotalHealth = 100_000 } };
    readonly EnemyDescription description = BattleData.Enemy(Actor, EnemyType.Dog, health: 120, meleeDamage: 7, rangedDamage: 12);

    Graph Graph => room.State.DescriptionsProvider.GetGraphByEnemyId(Actor)!;

    EntityId Enemy => room.State.Enemies.Enemies.Single(enemy => enemy.Component.Id == Actor).Id;

    /// <summary>An enemy that stands three cells from the hero, finds it in tick 2 and then goes on to node x.</summary>
    void Start(string graph, float x = 5.5f, float y = 5.5f)
    {
        description.Graph = GraphText.DescribeWhole("""
            gate Enemies.Behaviours.WaitNode
            find Enemies.Behaviours.FindTargetNode!
            start:0 > gate:0
            gate:1 > find:0
            find:1 > x:0
            yes BooleanNode 0=true
            none IntNode
            three IntNode 0=3
            half FloatNode 0=0.5
            end Enemies.Behaviours.WaitNode
            long IntNode 0=100000
            long:0 > end:2

            """ + graph);
        room.Data.Enemies = [.. room.Data.Enemies, description];
        room.Place(Actor, x, y);
        _ = room.Engine;
    }

    [Theory]
    [InlineData("WaitNode | three:0 > x:2", 1, 3)]
    [InlineData("WaitNode", 1, 1)]
    [InlineData("JumpNode 1=3", 1, 3)]
    [InlineData("AnimationNode 1=3", 1, 3)]
    [InlineData("PrepareToAttackNode | three:0 > x:3", 1, 4)]
    [InlineData("PrepareToAttackNode | yes:0 > x:4", 2, 1)]
    [InlineData("LineAttackNode 0=6 | three:0 > x:5", 1, 4)]
    [InlineData("FollowTargetNode | three:0 > x:2", 1, 4)]
    [InlineData("StaticFollowTargetNode", 1, 1)]
    [InlineData("EnemySplashAttackNode 0=5 | yes:0 > x:2 | three:0 > x:3", 1, 4)]
    [InlineData("EnemySplashAttackNode 0=5 | three:0 > x:3", 1, 1)]
    [InlineData("MeleeAttackToTargetNode", 1, 1)]
    [InlineData("MeleeAttackToContactedNode", 2, 1)]
    [InlineData("MoveNode", 1, 1)]
    public void A_node_holds_the_enemy_for_its_time(string node, int slot, int runs)
    {
        var lines = node.Split(" | ");
        Start($"x Enemies.{(lines[0].StartsWith("Animation") ? "Animations" : "Behaviours")}.{lines[0]}\nx:{slot} > end:0\n{string.Join('\n', lines[1..])}");
        var (entered, left) = (0, 0);
        Graph.OnLeave("find", context => entered = context.Tick);
        Graph.OnLeave("x", context => left = context.Tick);

        Assert.True(room.RunUntil(_ => left > 0, atMost: 20));
        Assert.Equal(runs, left - entered);
    }

    [Fact]
    public void An_enemy_walks_to_the_hero_and_gives_up_when_its_time_is_over()
    {
        Start("""
            x Enemies.Behaviours.FindPathToTargetNode!
            walk Enemies.Behaviours.MoveNode
            x:1 > walk:0
            half:0 > walk:4
            three:0 > walk:5
            walk:2 > end:0
            """, y: 9.5f);
        var left = 0;
        Graph.OnLeave("walk", context => left = context.Tick);

        Assert.True(room.RunUntil(_ => left > 0, atMost: 20));
        Assert.Equal(2 + 4, left);
        Assert.Equal(new Point2F(5.5f, 8f), room.State.Enemies.Positions[Enemy].Position);
        Assert.True(room.State.Enemies.MoveTargets.Contains(Enemy)); // another walk could go on from here
    }

    [Fact]
    public void A_shot_carries_the_damage_of_the_enemys_level()
    {
        Start($"x Enemies.Behaviours.RangeAttackToTargetNode! 1=5 3={BattleData.EnemyBullet} 4=3 11=1\nx:1 > end:0");
        room.Run(2);
        var bullet = Assert.Single(room.State.Bullets.Bullets).Component;
        Assert.Equal((15, Enemy), (bullet.Damage.Damage, bullet.Attacker));
    }

    [Fact]
    public void Aim_lines_stand_like_the_shots_of_a_weapon_and_go_with_the_node()
    {
        Start("""
            x Enemies.Behaviours.FollowTargetNode 0=1 1=-1 2=3 3=3 8=1
            three:0 > x:2
            yes:0 > x:4
            x:1 > end:0
            """);
        room.Run(2);
        var lines = room.State.TrajectoryLines;
        var angles = lines.LinePoints.Select(line => line.Component.Angle).Where(angle => angle != 0f);
        Assert.Equal([90, -90, 180, 22, -22, 44, -44, 66, -66], angles);
        Assert.Equal(2 * 10, lines.Count); // each of them, and the aim itself, bounces once
        Assert.Equal(room.State.Players.Positions[room.Hero].Position, room.State.Enemies.StateBehaviour[Enemy].TargetFixedPosition);

        room.Run(4);
        Assert.Equal(0, lines.Count);
        Assert.True(room.State.Enemies.StateBehaviour[Enemy].IsTargetFixedPositionValid);
    }

    [Fact]
    public void An_enemy_on_top_of_its_target_still_draws_its_aim()
    {
        Start("""
            x Enemies.Behaviours.StaticFollowTargetNode 0=1 2=1 5=true 8=2
            three:0 > x:2
            yes:0 > x:4
            x:1 > end:0
            """, room.Player.X, room.Player.Y);

        room.Run(2);

        var lines = room.State.TrajectoryLines;
        var aim = lines.LinePoints[room.State.Enemies.StateBehaviour[Enemy].TrajectoryRoot];
        Assert.Equal(aim.From, aim.To);
        Assert.Equal(1 + 2 * 3, lines.Count); // the aim has no direction to bounce in; both side lines bounce twice
    }

    [Fact]
    public void A_line_attack_outlasts_its_target()
    {
        Start($"""
            x Enemies.Behaviours.WaitNode
            three:0 > x:2
            line Enemies.Behaviours.LineAttackNode 0={BattleData.Line}
            x:1 > line:0
            three:0 > line:5
            line:1 > end:0
            """);
        var isOver = false;
        Graph.OnLeave("line", _ => isOver = true);
        room.Run(1).State.Players.Dies[room.Hero] = default;
        room.Run(1).Revive();

        Assert.True(room.RunUntil(_ => isOver, atMost: 20));
        Assert.DoesNotContain(room.Log, entry => entry.Name == nameof(LineAttackOutput));
    }

    [Fact]
    public void Area_attacks_come_one_after_the_other()
    {
        Start("x Enemies.Behaviours.PointAttackNode! 0=10 1=5 2=1\nthree:0 > x:4\nx:1 > end:0");
        room.Run(2);
        var delays = room.State.Damages.SpawnDelay.Select(delay => delay.Component.Ticks).ToArray();
        Assert.Equal([10, 10], [delays[1] - delays[0], delays[2] - delays[1]]);
    }

    [Fact]
    public void An_exploding_enemy_dies()
    {
        Start("x Enemies.Behaviours.EnemyExplosionNode!\nyes:0 > x:2\nthree:0 > x:3\nx:1 > end:0");
        room.Run(4);
        Assert.Contains(room.State.Enemies.Enemies, enemy => enemy.Component.Id == Actor);
        room.Run(3);
        Assert.DoesNotContain(room.State.Enemies.Enemies, enemy => enemy.Component.Id == Actor);
    }

    /// <summary>While the enemy's node runs, the tables grow, and its components move to other arrays.</summary>
    [Fact]
    public void An_enemy_may_call_more_than_the_tables_hold()
    {
        description.CallDuringGameplay = new() { Enemies = [.. Enumerable.Repeat(new CallEnemy { Id = BattleData.Dummy }, 300)] };
        Start("x Enemies.Behaviours.AddEnemiesNode!\nwide FloatNode 0=2\nwide:0 > x:3\nx:1 > end:0\ncount Enemies.States.EnemyChildrenCountNode");
        room.Run(2);

        Assert.Equal(301, room.State.Enemies.Count);
        Assert.Equal("end", Graph.Debugger.GetNodes(Graph)[room.State.Enemies.NodeGraph[Enemy].NodeIndex].Guid);
        Assert.True(room.State.Enemies.StateBehaviour[Enemy].RemainingTicks > 99_000);
        Assert.Equal(300, Read("count").AsInt);
    }

    [Fact]
    public void Values_tell_about_the_enemy()
    {
        Start("""
            x Enemies.Behaviours.WaitNode
            long:0 > x:2
            health Enemies.States.HealthNode
            far Enemies.States.DistanceToTargetNode
            fire Enemies.States.IsBurningNode
            all Enemies.States.EnemyCountNode
            nothing Enemies.Behaviours.EnemyStateNode
            """);
        room.Run(2);
        room.State.Enemies.Healths.RawComponents[Enemy.Index].Health = 37;
        room.State.Enemies.FireDamage[Enemy] = default;

        Assert.Equal((37f, 120f), (Read("health").AsFloat, Read("health", 1).AsFloat));
        Assert.Equal(3f, Read("far").AsFloat);
        Assert.True(Read("fire").AsBool);
        Assert.Equal(1, Read("all").AsInt);
        Assert.Equal(SlotValueType.Undefined, Read("nothing").Type);

        room.State.Enemies.StateBehaviour.RawComponents[Enemy.Index].TargetId = EntityId.Empty;
        Assert.Equal(float.NaN, Read("far").AsFloat);
    }

    [Fact]
    public void Spears_go_through_their_states()
    {
        var trap = BattleData.Enemy(Actor, EnemyType.Spears, health: 1, meleeDamage: 7);
        trap.Graph = GraphText.DescribeWhole("x Enemies.Customs.SpearsNode\nstart:0 > x:0");
        room.Data.Enemies = [trap];
        room.Place(Actor, 9.5f, 9.5f, """{"StartDelay":2,"ActivateTicks":1,"ActiveTicks":3,"DeactivateTicks":1,"DeactivatedTicks":2}""");
        var changes = new List<(int Tick, SpearsState State)>();
        room.OnOutput += output =>
        {
            if (output is SpearsOutput spears)
                changes.Add((spears.Tick, spears.State));
        };

        room.Run(14);
        Assert.Equal(
            [(4, SpearsState.Active), (8, SpearsState.Disactivate), (10, SpearsState.Disactive), (13, SpearsState.Activate), (15, SpearsState.Active)],
            changes);
    }

    [Fact]
    public void A_pet_shoots_with_the_perks_of_its_hero()
    {
        room.With(PlayerPassiveAbility.SpiritAttackBoost, PlayerPassiveAbility.SpiritMultiShot);
        room.With(PlayerPassiveAbility.SpiritAttackSpeedBoost, PlayerPassiveAbility.SpiritAttackSpeedBoost);
        room.Player.Pets = [new() { Id = BattleData.Pet }];
        room.Place(BattleData.Dummy, 5.5f, 6.5f);
        room.Data.Pets[0].Graph = GraphText.DescribeWhole($"""
            ticks IntNode 0=10
            find Pets.Behaviours.FindTargetNode!
            aim Pets.Behaviours.PrepareToAttackNode
            shot Pets.Behaviours.RangeAttackNode! 1=10 3={BattleData.Arrow} 4=10 11=1 22=true
            rest ToStartNode
            start:0 > find:0
            find:1 > aim:0
            ticks:0 > aim:3
            aim:1 > shot:0
            shot:1 > rest:0
            """);
        var shots = new List<int>();
        room.State.DescriptionsProvider.GetGraphByPetId(BattleData.Pet)!.OnLeave("shot", context => shots.Add(context.Tick));

        Assert.True(room.RunUntil(_ => shots.Count > 0, atMost: 30));
        Assert.Equal(1 + 7, shots[0]); // two copies of the perk make 6 ticks of 10
        var bullet = room.State.Bullets.Bullets.First(bullet => bullet.Component.AttackerActor == ActorType.Pet).Component;
        Assert.Equal((29, DamageAbility.Fire), (bullet.Damage.Damage, bullet.Damage.Abilities)); // (10 + 20) x 1.1 = 33, less a tenth
    }

    SlotValue Read(string guid, int slot = 0)
    {
        var enemies = room.State.Enemies;
        var info = new EnemyInfo(enemies.StateBehaviour, enemies.Positions) { EntityId = Enemy, Id = Actor };
        var value = default(SlotValue);
        var node = Graph.Find(guid);
        var probe = new Probe(context => node.GetValue(node.Outputs[slot], context, ref value));
        new Graph([.. Enumerable.Repeat(probe, Graph.Debugger.GetNodes(Graph).Length)]).Execute(enemies.NodeGraph, Enemy, 0, room.State, info);
        return value;
    }

    sealed class Probe(Action<ExecuteContext> execute) : Node
    {
        public override void Execute(ExecuteContext context) => execute(context);
    }
}
