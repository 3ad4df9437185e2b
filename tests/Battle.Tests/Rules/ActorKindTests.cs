using Battle.Tests.Battles;
using Battle.Tests.Graphs;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Rules;

/// <summary>Heroes, enemies, pets and buddies share their nodes and systems. These tests show where they differ all the same.</summary>
public class ActorKindTests
{
    readonly Room room = DamageTests.Quiet(new Room().Place(BattleData.Dummy, 5.5f, 14.5f)).WithPet().WithBuddy();

    public ActorKindTests() => room.Data.Pets[0].Graph = room.Data.Buddies[0].Graph = null;

    [Fact]
    public void Without_a_distance_only_a_buddy_goes_to_its_owner()
    {
        const string Near = "\nfar FloatNode 0=4\nstart:0 > path:0\nfar:0 > path:5";
        room.Data.Pets[0].Graph = GraphText.DescribeWhole("path Pets.Behaviours.FindPointInPlayerRadius!" + Near);
        room.Data.Buddies[0].Graph = GraphText.DescribeWhole("path Buddies.Behaviours.FindPointInPlayerRadiusNode!" + Near);

        var (pet, buddy) = (room.State.Pets.MoveTargets.Single().Component, room.State.Buddies.MoveTargets.Single().Component);

        Assert.NotEqual(pet.Path[0], pet.TargetPoint);
        Assert.Equal(pet.Path[0], pet.Path[^1]);
        Assert.NotEqual(buddy.Path[0], buddy.TargetPoint);
        Assert.Equal(buddy.TargetPoint, buddy.Path[^1]);
    }

    [Fact]
    public void A_pets_lines_get_one_pair_of_diagonals_and_lose_nothing_to_a_multishot()
    {
        room.With(PlayerPassiveAbility.SpiritDiagonalFront, PlayerPassiveAbility.SpiritDiagonalFront, PlayerPassiveAbility.SpiritMultiShot);
        room.Data.Pets[0].Graph = GraphText.DescribeWhole($"""
            find Pets.Behaviours.FindTargetNode!
            shot Pets.Behaviours.RangeAttackNode! 1=10 3={BattleData.Arrow} 11=1
            line Pets.Behaviours.LineAttackNode! 0={BattleData.Line}
            ticks IntNode 0=5
            start:0 > find:0
            find:1 > shot:0
            shot:1 > line:0
            ticks:0 > line:5
            """);

        Assert.Equal([18, 18, 18, 18, 18], room.State.Bullets.Bullets.Select(bullet => bullet.Component.Damage.Damage));
        Assert.Equal([20, 20, 20], room.State.AttackLines.AttackLines.Select(line => line.Component.Damage.Damage));
    }

    /// <summary>Unlike a pet's, an enemy's line attack never fails.</summary>
    [Fact]
    public void A_pets_line_attack_fails_in_the_tick_its_owner_is_removed()
    {
        room.Data.Pets[0].Graph = GraphText.DescribeWhole($"""
            find Pets.Behaviours.FindTargetNode!
            line Pets.Behaviours.LineAttackNode 0={BattleData.Line}
            ticks IntNode 0=5
            start:0 > find:0
            find:1 > line:0
            ticks:0 > line:5
            """);
        room.State.Players.Dies[room.Hero] = default;

        room.Run(1);

        Assert.Equal(GraphFactory.FailNodeIndex, room.State.Pets.NodeGraph.Single().Component.NodeIndex);
        Assert.Equal(0, room.State.AttackLines.Count);
    }

    [Theory]
    [InlineData(ActorType.Player, true)]
    [InlineData(ActorType.Pet, true)]
    [InlineData(ActorType.Enemy, false)]
    [InlineData(ActorType.Buddy, false)]
    public void Further_volleys_leave_something_behind_only_for_heroes_and_pets(ActorType actor, bool leavesBehind)
    {
        FireTwice(actor);

        room.Run(3);

        Assert.Equal([true, leavesBehind], room.State.Bullets.Bullets.Select(bullet => bullet.Component.AfterDeathAbility.Exist));
    }

    [Fact]
    public void A_heros_further_volley_waits_until_it_stands_and_leaves_from_there()
    {
        FireTwice(ActorType.Player);

        for (var i = 0; i < 5; i++)
            room.Add(new MoveInput { Direction = 0f }).Step();
        Assert.Equal(1, room.State.Bullets.Count);
        room.Run(3);

        Assert.Equal(room.State.Players.Positions[room.Hero].Position, room.State.Bullets.Bullets.Last().Component.StartPosition);
    }

    [Theory]
    [InlineData(true, 6)]
    [InlineData(false, 20)]
    public void A_buddys_shot_is_a_first_one_again_only_after_a_way_walked(bool hasWay, int ticks)
    {
        room.Data.Buddies[0].Graph = GraphText.DescribeWhole($"""
            speed FloatNode 0=1
            find Buddies.Behaviours.FindTargetNode!
            aim Buddies.Behaviours.PrepareToAttackNode
            path Buddies.Behaviours.FindPathToTargetNode!
            walk Buddies.Behaviours.MoveNode
            again Buddies.Behaviours.PrepareToAttackNode
            start:0 > find:0
            find:1 > aim:0
            aim:1 > {(hasWay ? "path" : "walk")}:0
            path:1 > walk:0
            speed:0 > walk:4
            walk:1 > again:0
            """);
        var windUps = new List<int>();
        room.OnOutput += output =>
        {
            if (output is PrepareToAttackOutput windUp)
                windUps.Add(windUp.PrepareTicks);
        };

        room.Run(40);

        Assert.Equal([6, ticks], windUps);
    }

    void FireTwice(ActorType actor)
    {
        var state = room.State;
        var shooter = actor switch
        {
            ActorType.Player => room.Hero,
            ActorType.Pet => state.Pets.Single(),
            ActorType.Buddy => state.Buddies.Single(),
            _ => state.Enemies.Single(),
        };
        var shot = new BulletDef
        {
            Attacker = shooter, AttackerActorType = actor, BulletId = BattleData.Arrow, Radius = 0.1f, DistancePerSecond = 1f,
            StartPosition = new Point2F(5.5f, 7f), ExactTargetPosition = new Point2F(5.5f, 8f),
        };
        state.Bullets.Attack(shot, new WeaponAbility { Front = 1, MultiShot = 1 }, new BulletAfterDeath { Exist = true, BulletId = BattleData.HolyBullet });
    }
}
