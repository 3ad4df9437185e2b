/*
 * Checks that what an entity's components hold, physics bodies and pooled path lists, is renewed
 * or released along with those components. Each test gets its own room, with a hero carrying four
 * abilities and one dummy enemy, and then deletes an entity, writes a component anew or adds and
 * removes an ability. Components hold only handles, which the room's physics turns into bodies, so
 * a test that watches a body must fetch it before the change.
 */
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Objects;
using static Kalvo.Engine.Descriptions.PlayerPassiveAbility;

namespace Battle.Tests.Entities;

/// <summary>Bodies and borrowed paths follow the components that hold them.</summary>
public class HookTests
{
    readonly Room room = new Room().With(FireSword, FreezeSword, FireCircle, Shield).Place(BattleData.Dummy, 5.5f, 9f);

    [Fact]
    public void All_bodies_of_a_hero_go_with_him()
    {
        var (players, hero) = (room.State.Players, room.Hero);
        PhysicBody[] handles =
        [
            players.Physics[hero].Body, players.FireSwords[hero].Body, players.FreezeSwords[hero].Body,
            players.FireCircles[hero].Body, players.Shields[hero].Body,
        ];
        // The bodies are fetched before the deletion, since afterwards the components with their
        // handles are gone. A null World then shows that a body has left the physics world.
        var bodies = handles.Select(handle => room.State.Physics.GetBody(handle)).ToArray();

        room.State.DeleteEntity(hero);

        Assert.Equal(5, bodies.Distinct().Count());
        Assert.All(bodies, body => Assert.Null(body.World));
    }

    [Fact]
    public void A_blade_keeps_its_body_until_the_number_of_its_copies_changes()
    {
        var (swords, hero) = (room.State.Players.FireSwords, room.Hero);
        var body = room.State.Physics.GetBody(swords[hero].Body);

        swords[hero] = swords[hero] with { Angle = 90f };
        Assert.Equal(MathF.PI / 2f, body.Rotation, 4);

        swords[hero] = swords[hero] with { Additional = 1 };
        Assert.NotSame(body, room.State.Physics.GetBody(swords[hero].Body));

        // The sword was given once and Additional raised to 1, so a single removal takes off the
        // extra copy and leaves the component in place.
        Player.RemoveAbility(room.State, hero, FireSword);
        Assert.Equal((true, 0), (swords.Contains(hero), swords[hero].Additional));
    }

    [Fact]
    public void Wingmen_collide_with_enemy_bullets_while_the_perk_lasts()
    {
        room.Player.Pets = [new() { Id = BattleData.Pet }];

        Player.AddAbility(room.State, room.Hero, Wingman);
        Assert.True(IsShielding());
        Player.RemoveAbility(room.State, room.Hero, Wingman);
        Assert.False(IsShielding());

        bool IsShielding()
        {
            var body = room.State.Physics.GetBody(room.State.Pets.Physics.Single().Component.Body);
            return ((CollisionMask)body.FixtureList[^1].CollidesWith).HasFlag(CollisionMask.BulletEnemy);
        }
    }

    [Fact]
    public void A_path_goes_back_to_the_pool_when_its_target_is_replaced_or_gone()
    {
        var (pool, enemy) = (room.State.Pool, room.State.Enemies.Single());
        List<Point2F> first = pool.PopList<Point2F>(1), second = pool.PopList<Point2F>(1);

        room.State.Enemies.MoveTargets[enemy] = new EnemyMoveTargetComponent { Path = first };
        room.State.Enemies.MoveTargets[enemy] = new EnemyMoveTargetComponent { Path = second };
        // The first list is taken out again and kept, so the pop after the deletion can't find it
        // and must give the second.
        Assert.Same(first, pool.PopList<Point2F>(1));

        room.State.DeleteEntity(enemy);
        Assert.Same(second, pool.PopList<Point2F>(1));
    }
}
