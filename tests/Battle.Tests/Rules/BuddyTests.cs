using Battle.Tests.Battles;
using Battle.Tests.Graphs;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Rules;

/// <summary>What the companion heroes' nodes do.</summary>
public class BuddyTests
{
    readonly Room room = new Room().Place(BattleData.Dummy, 5.5f, 12.5f);

    EntityId Start(string graph)
    {
        room.Data.Enemies[0].Levels[0].Health = int.MaxValue;
        room.Data.Buddies[0].Graph = GraphText.DescribeWhole(graph);
        return room.WithBuddy().State.Buddies.Single();
    }

    int Node(EntityId buddy) => room.State.Buddies.NodeGraph[buddy].NodeIndex;

    [Theory]
    [InlineData(0, 20)]
    [InlineData(2, 12)] // 20 - 0.2 x 2 x 20
    [InlineData(9, 1)]
    public void The_wind_up_follows_the_weapon_and_the_owners_spirits(int boosts, int ticks)
    {
        for (var i = 0; i < boosts; i++)
            room.With(PlayerPassiveAbility.SpiritAttackSpeedBoost);
        var winds = new List<int>();
        room.OnOutput += output =>
        {
            if (output is PrepareToAttackOutput wind && wind.UniqueId != (UniqueId)room.Hero)
                winds.Add(wind.PrepareTicks);
        };
        Start("""
            find Buddies.Behaviours.FindTargetNode!
            aim Buddies.Behaviours.PrepareToAttackNode
            shot Buddies.Behaviours.RangeAttackNode!
            start:0 > find:0
            find:1 > aim:0
            aim:1 > shot:0
            shot:1 > aim:0
            """);
        room.Run(60);

        Assert.Equal(Math.Max(1, (int)(6 - 0.2f * boosts * 6)), winds[0]); // the first shot has a delay of its own
        Assert.Equal(ticks, winds[1]);
    }

    [Fact]
    public void A_walk_ends_at_its_target_or_when_its_time_is_over()
    {
        const string Walk = """
            speed FloatNode 0=0.2
            time IntNode 0={0}
            find Buddies.Behaviours.FindTargetNode!
            path Buddies.Behaviours.FindPathToTargetNode! 1=true
            walk Buddies.Behaviours.MoveNode
            zdone Buddies.Behaviours.WaitNode
            zlate Buddies.Behaviours.WaitNode
            long IntNode 0=9999
            start:0 > find:0
            find:1 > path:0
            path:1 > walk:0
            speed:0 > walk:4
            time:0 > walk:5
            walk:1 > zdone:0
            walk:2 > zlate:0
            long:0 > zdone:2
            long:0 > zlate:2
            """;
        var buddy = Start(Walk.Replace("{0}", "500"));
        room.Run(200);
        Assert.Equal(new Point2F(5.4f, 12.4f), room.State.Buddies.Positions[buddy].Position); // pulled in from its tile's corner
        Assert.False(room.State.Buddies.MoveTargets.Contains(buddy));
        var done = Node(buddy);

        var other = new BuddyTests();
        buddy = other.Start(Walk.Replace("{0}", "3"));
        other.room.Run(200);
        Assert.Equal(done + 1, other.Node(buddy));
        Assert.True(other.room.State.Buddies.MoveTargets.Contains(buddy));
    }
}
