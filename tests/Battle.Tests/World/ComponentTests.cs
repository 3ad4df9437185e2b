/*
 * Checks the arithmetic and the limits of single components, without a world around them: a saw's
 * path, a shooting wall's list of directions, a swinging bullet's curve and the records kept per
 * player.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Shareds;
using Kalvo.Engine.Game.Objects;

namespace Battle.Tests.World;

public class ComponentTests
{
    [Fact]
    public void A_saw_runs_to_and_fro()
    {
        // The path runs from 5 - 2 = 3 to 5 + 2 = 7, so a saw at 5 is halfway along it.
        var saw = new EnemySawComponent { Orientation = Orientation.Horizontal, Position = new(5, 3), From = 2, To = 2 };
        var position = new Point2F(5, 3);
        saw.SetRatio(position);
        Assert.Equal(0.5f, saw.Ratio);

        saw.NormalizedPassedDistance = 0.75f;
        // Moves are counted in whole runs. 0.75 + 0.5 = 1.25 turns round at the end and gives
        // 0.75; one more run makes 2.25, which has turned at both ends and gives 0.25.
        foreach (var (move, ratio) in new[] { (0.5f, 0.75f), (1f, 0.25f) })
        {
            saw.MoveAndSetPosition(move, ref position);
            Assert.Equal((ratio, new Point2F(3 + 4 * ratio, 3)), (saw.Ratio, position));
        }

        // A path without length must give 0 and not the result of a division by zero.
        saw.From = saw.To = 0;
        saw.SetRatio(new(9, 9));
        Assert.Equal(0, saw.Ratio);
    }

    [Fact]
    public void A_wall_takes_ten_directions_or_none()
    {
        var wall = new EnemyShootingWallComponent();
        Assert.False(wall.Fill(new ShootDirection[11]));
        Assert.True(wall.Fill([new ShootDirection(-90, 2, 4), default, default]));
        // Three are held already, and eight more would make eleven. The refusal leaves the count
        // and the first direction as they were.
        Assert.False(wall.Fill(new ShootDirection[8]));
        Assert.Equal((3, new ShootDirection(-90, 2, 4)), (wall.Count, wall.GetDirection(0)));
    }

    [Fact]
    public void A_swinging_bullet_gets_wider_until_its_full_width()
    {
        var bullet = new SinusoidBulletComponent { Width = 2, Frequency = 0.125f, BackDistance = 0.5f, FullWidthByDistance = 4 };
        Assert.Equal(Point2F.Zero, bullet.GetNextPoint(0));
        // Along the path, 2 - 0.5 = 1.5. Across it, 2 * 0.125 is a quarter of a wave, where the
        // sine is 1, and at distance 2 of 4 half of the width 2 applies, hence 1.
        Assert.Equal(new Point2F(1.5f, 1), bullet.GetNextPoint(2));

        // Zero means full width from the beginning, so the same distance now gives 2.
        bullet.FullWidthByDistance = 0;
        Assert.Equal((Point2F.Zero, new Point2F(1.5f, 2)), (bullet.GetNextPoint(0), bullet.GetNextPoint(2)));
    }

    [Fact]
    public void Shared_records_refuse_a_player_beyond_the_eighth()
    {
        var places = new SharedPlayersDiePositionComponent();
        places.Set(7, new(1, 2));
        Assert.Equal((false, true, new Point2F(1, 2)), (places.Contains(0), places.Contains(7), places.Get(7)));

        var abilities = new SharedPlayerPassiveAbilitiesComponent();
        foreach (var player in new[] { -1, 8 })
        {
            Assert.ThrowsAny<Exception>(() => places.Get(player));
            Assert.ThrowsAny<Exception>(() => abilities.Get(player));
        }
    }
}
