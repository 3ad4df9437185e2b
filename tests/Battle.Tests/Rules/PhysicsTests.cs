/*
 * Checks the physics world: bouncing bullets, sliding along walls, reuse of body indices, the exit
 * door and rays. Most tests work on the physics of a fresh room directly, creating bodies with
 * Shoot and advancing them with Step, so no other rules of the game interfere. The hero's slide
 * goes through the whole room instead, with move inputs. Changes to the world belong between Begin
 * and End.
 */
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics;
using Kalvo.Engine.Inputs;

namespace Battle.Tests.Rules;

public class PhysicsTests
{
    [Fact]
    public void A_bullet_leaves_a_row_of_boxes_at_the_angle_it_came_with()
    {
        var room = new Room().Put(BattleData.Wall, [.. Enumerable.Range(0, 11).Select(x => (x, 8))]);
        // The fixed seed repeats the same hundred shots on each run, so a failure can be
        // reproduced.
        var random = new Random(7);
        for (var i = 0; i < 100; i++)
        {
            float angle = (40f + 100f * random.NextSingle()) * MathF.PI / 180f, speed = 1f + 9f * random.NextSingle();
            var velocity = new Point2F(MathF.Cos(angle) * speed, MathF.Sin(angle) * speed);
            var body = Shoot(room.State.Physics, new Point2F(4f + 3f * random.NextSingle(), 7f), velocity, bounces: 5);
            // Runs until the bullet has turned. The slowest climbs about 0.64 cells a second and
            // needs some 42 ticks for the 0.9 to the row, within the 60.
            for (var tick = 0; tick < 60 && room.State.Physics.GetBody(body).LinearVelocity.Y > 0f; tick++)
                Step(room.State.Physics);

            var left = room.State.Physics.GetBody(body).LinearVelocity;
            // A clean bounce flips y and keeps x. Catching on the seam between two boxes would
            // change x as well.
            Assert.Equal(-velocity.Y, left.Y, 0.001f);
            Assert.Equal(velocity.X, left.X, 0.001f);
            for (var tick = 0; tick < 3; tick++)
                Step(room.State.Physics);
            // Of five bounces one is used up. Touching two neighbouring boxes at once must not
            // count twice, and the extra ticks would show a late second touch.
            Assert.Equal(4, room.State.Physics.GetBody(body).Owner.StopOnTouchCount);
            room.State.Physics.Destroy(body);
        }
    }

    [Fact]
    public void A_bullet_with_two_bounces_stops_at_the_third_wall()
    {
        var physics = new Room().State.Physics;
        var body = Shoot(physics, new Point2F(5.5f, 8f), new Point2F(15f, 0f), bounces: 2);
        var turns = 0;
        for (var tick = 0; tick < 200 && physics.GetBody(body).LinearVelocity != default; tick++)
        {
            var before = physics.GetBody(body).LinearVelocity.X;
            Step(physics);
            // A bounce changes the sign, so the product is negative. The final stop gives zero and
            // is not counted as a turn.
            if (before * physics.GetBody(body).LinearVelocity.X < 0f)
                turns++;
        }

        Assert.Equal(2, turns);
        Assert.Equal(default, physics.GetBody(body).LinearVelocity);
    }

    [Fact]
    public void A_hero_slides_along_a_row_of_walls()
    {
        var room = new Room().Put(BattleData.Wall, [.. Enumerable.Range(0, 11).Select(x => (x, 4))]);
        // Set before the state is first read, so that the hero starts at this place.
        room.Player.X = 1.5f;
        room.Player.Y = 3.5f;
        var steps = new List<float>();
        for (var tick = 0; tick < 50; tick++)
        {
            var before = room.State.Players.Positions[room.Hero].Position.X;
            room.Add(new MoveInput { Direction = 45f }).Step();
            steps.Add(room.State.Players.Positions[room.Hero].Position.X - before);
        }

        // Pushing at 45 degrees into the row must leave the sideways part whole, 4 * cos 45 / 30
        // or about 0.094 a tick, with no jolt at the seams. The first five steps are left out,
        // while the hero closes the gap to the row.
        Assert.All(steps.Skip(5), step => Assert.Equal(4f * MathF.Cos(MathF.PI / 4f) / 30f, step, 0.001f));
    }

    [Fact]
    public void Indices_are_used_again_the_last_freed_first()
    {
        var physics = new Room().State.Physics;
        var first = Shoot(physics, new Point2F(3f, 3f), default, 0);
        var second = Shoot(physics, new Point2F(4f, 3f), default, 0);
        Assert.True(first.Index > 6); // the walls around the level come first
        physics.Destroy(first);
        physics.Destroy(second);
        // Freed indices come back like a stack. A handle kept after Destroy therefore shares its
        // index with a newer body.
        Assert.Equal(second.Index, Shoot(physics, new Point2F(3f, 3f), default, 0).Index);
        Assert.Equal(first.Index, Shoot(physics, new Point2F(3f, 3f), default, 0).Index);
    }

    [Fact]
    public void The_door_opens_a_gap_in_the_upper_wall()
    {
        var physics = new Room().State.Physics;
        Assert.Equal(1, CountHits(physics, 5.5f));
        // Outside Begin and End the call throws.
        Assert.ThrowsAny<Exception>(physics.OpenExitDoor);
        physics.Begin();
        physics.OpenExitDoor();
        // Opening twice is allowed and changes nothing more.
        physics.OpenExitDoor();
        physics.End();
        Assert.Equal(0, CountHits(physics, 5.5f));
        // The wall still stands beside the gap.
        Assert.Equal(1, CountHits(physics, 2.5f));

        static int CountHits(GamePhysics physics, float x) =>
            physics.Raycast(new Segment(new Point2F(x, 15f), new Point2F(x, 17f)), new RaycastResult[10], 1, CollisionMask.Player, CollisionMask.World);
    }

    [Fact]
    public void A_ray_finds_the_nearest_wall_first()
    {
        // Put in an order that is neither near to far nor far to near, so the nearest cannot be
        // found by luck of creation.
        var room = new Room().Put(BattleData.Wall, (5, 12), (5, 6), (5, 9));
        // The second point only gives the direction: the wall found at y 6 lies well beyond it.
        var hit = PhysicHelper.FindObstacleToBullet(new Point2F(5.5f, 2f), new Point2F(5.5f, 3f), room.State, CollisionMask.Player, CollisionMask.Undefined);
        Assert.True(hit.Result);
        Assert.Equal(6f, hit.Point.Y, 0.001f);
        Assert.Equal(new Point2F(0f, -1f), hit.Normal);
        // Two equal points give no direction, and the answer is no hit rather than an error.
        Assert.False(PhysicHelper.FindObstacleToBullet(hit.Point, hit.Point, room.State, CollisionMask.Player, CollisionMask.Undefined).Result);
    }

    /// <summary>
    /// Makes a bullet that belongs to no entity. The mask names what it bounces off, and the count
    /// is how many touches it survives: with 2 it turns twice and stops at the third wall.
    /// </summary>
    static PhysicBody Shoot(GamePhysics physics, Point2F from, Point2F velocity, int bounces)
    {
        var body = physics.CreateBullet(EntityId.Empty, from, 0.1f, ActorType.Player, MoveAbility.MoveThroughWater, 0f, BulletCollisionType.Default);
        var owner = physics.GetBody(body).Owner;
        owner.StopOnTouchMask = CollisionMask.World | CollisionMask.WallObstacle;
        owner.StopOnTouchCount = bounces;
        physics.SetLinearVelocity(body, velocity);
        return body;
    }

    static void Step(GamePhysics physics)
    {
        physics.Begin();
        // Forgets the contacts of the previous step before new ones are gathered, so old touches
        // are not seen again.
        physics.ClearBeginContacts();
        physics.Calculate();
        physics.End();
    }
}
