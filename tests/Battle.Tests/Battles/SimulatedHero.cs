/*
 * Steers the hero of a Room by queueing move inputs, one decision per tick. Act takes a goal from
 * FindDetour or, failing that, FindGoal, and hands it to Choose, which has Watch list the dangers
 * and Rate score sixteen directions against standing still. The inputs are stamped for the next
 * tick, so Act has to run before room.Step, as Play does. Progress, detour and movement are
 * remembered between ticks, so an instance belongs to one battle.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Game.Physics;
using Kalvo.Engine.Inputs;

namespace Battle.Tests.Battles;

/// <summary>
/// Plays a room like a careful player: out of the way of what is coming, else near enough to an enemy to shoot and standing
/// still for it, and out through the door in the end. Loot needs no walk: it flies to the hero.
/// </summary>
sealed class SimulatedHero(Room room)
{
    /// <summary>
    /// Measured between centres; FindGoal also asks for a shot that can do damage before it lets
    /// the hero stand.
    /// </summary>
    const float ShootingRange = 5.5f;

    /// <summary>
    /// Step is the way covered in one tick, and Reach is taken off the distance to Position. Watch
    /// refills the list before Rate reads it.
    /// </summary>
    readonly List<(Point2F Position, Point2F Step, float Reach)> dangers = [];
    readonly List<Point2F> path = [];
    /// <summary>
    /// The fixed seed makes the detours repeat from run to run.
    /// </summary>
    readonly Random detours = new(1);
    Point2F? detour;
    (Point2F Position, long Health, int Since) progress;
    /// <summary>
    /// The tick at which the summed health of the enemies last changed, be it by a hit or by
    /// newcomers; Rate grows bolder from there.
    /// </summary>
    int lastHit;
    bool isMoving;

    MoveAbility Passes => room.State.Players.Abilities[room.Hero].Abilities.ToMoveAbilities();

    /// <summary>Plays until the battle has ended, or for that many ticks.</summary>
    public Room Play(int ticks)
    {
        for (var i = 0; i < ticks && !room.Engine.State.IsExited; i++)
        {
            Act();
            room.Step();
        }

        return room;
    }

    /// <summary>Queues what the hero does in the next tick.</summary>
    public void Act()
    {
        var hero = room.Hero;
        // A dead hero has the empty id, and there is no position to look up for it.
        if (hero.Id == 0) return;

        var position = room.State.Players.Positions[hero].Position;
        var direction = Choose(position, FindDetour(position) ?? FindGoal(position));
        if (direction is { } degrees)
        {
            // The start is queued once, ahead of the first direction; while the hero keeps moving,
            // a new direction is enough.
            if (!isMoving) room.Add(new StartMoveInput());
            room.Add(new MoveInput { Direction = degrees });
        }
        else if (isMoving)
        {
            room.Add(new StopMoveInput());
        }

        isMoving = direction != null;
    }

    /// <summary>Whoever gets nowhere for a while, and hits nobody either, tries another place.</summary>
    Point2F? FindDetour(Point2F from)
    {
        const int patience = 90, length = 45;
        var state = room.State;
        var health = state.Enemies.Sum(enemy => (long)state.Enemies.Healths[enemy].Health);
        if (health != progress.Health) lastHit = state.EngineState.Tick;
        // Getting more than one tile away restarts the wait as well, but leaves a chosen detour in
        // place until it is reached or times out.
        if (health != progress.Health || MathHelpers.Distance(from, progress.Position) > 1f) progress = (from, health, state.EngineState.Tick);

        var waited = state.EngineState.Tick - progress.Since;
        // Picks the middle of a random tile after 90 ticks without progress. A hero still stuck at
        // tick 136 of the wait gives the place up, and the wait begins anew.
        if (waited == patience) detour = new Point2F(detours.Next(state.Width) + 0.5f, detours.Next(state.Height) + 0.5f);
        if (waited > patience + length) progress.Since = state.EngineState.Tick;
        if (detour is { } place && (MathHelpers.Distance(from, place) < 0.5f || waited > patience + length)) detour = null;
        return detour is { } target ? NextOnTheWay(from, target) : null;
    }

    /// <summary>
    /// An open door comes first, then an NPC, then the nearest enemy that is not to be ignored.
    /// Null means to stay: something can be shot from here, or there is nothing to walk to.
    /// </summary>
    Point2F? FindGoal(Point2F from)
    {
        var state = room.State;
        if (state.Physics.IsExitDoorOpened) return NextOnTheWayOut(from);

        foreach (var npc in state.Enemies)
            if (state.Enemies.Npcs.Contains(npc))
                return NextOnTheWay(from, state.Enemies.Positions[npc].Position);

        Point2F? nearest = null;
        foreach (var enemy in state.Enemies)
        {
            var at = state.Enemies.Positions[enemy].Position;
            if (state.Enemies.IgnoreTargets.Contains(enemy)) continue;
            // Any enemy in range will do, even if a nearer one is out of the line of fire.
            if (MathHelpers.Distance(from, at) < ShootingRange && FindTargetHelper.CanDamage(from, at, state)) return null;
            if (nearest is not { } other || MathHelpers.Distance(from, at) < MathHelpers.Distance(from, other)) nearest = at;
        }

        return nearest is { } target ? NextOnTheWay(from, target) : null;
    }

    /// <summary>
    /// In a room of 11 by 16 the door point is (5.5, 15.5). From Y above 15 and less than 1 to the
    /// side, the goal jumps to (5.5, 26), beyond the grid, so it is not sent through the path
    /// finder and keeps pulling the hero out.
    /// </summary>
    Point2F NextOnTheWayOut(Point2F from)
    {
        var door = new Point2F(room.State.Width / 2f, room.State.Height - 0.5f);
        var isAtTheDoor = from.Y > door.Y - 0.5f && MathF.Abs(from.X - door.X) < 1f;
        return isAtTheDoor ? door + new Point2F(0f, 10.5f) : NextOnTheWay(from, door);
    }

    /// <summary>
    /// The radius is wider than the 0.35 of IsFree, so the way found leaves room for the steps
    /// tried in Rate. A corner closer than 0.3 counts as reached, or the hero would dither around
    /// it.
    /// </summary>
    Point2F NextOnTheWay(Point2F from, Point2F to)
    {
        path.Clear();
        room.State.PathFinder.Find(new PathSettings { Radius = 0.45f, MoveAbility = Passes }, from, to, path);
        return path.Count > 2 && MathHelpers.Distance(from, path[1]) < 0.3f ? path[2] : path[1];
    }

    /// <summary>The best of sixteen directions; none when standing still, and so shooting, is about as good.</summary>
    float? Choose(Point2F from, Point2F? goal)
    {
        Watch(from);
        var speed = room.Data.Constants.PlayerMoveDistancePerTick / room.Data.Constants.TicksPerSecond;
        float? best = null;
        // Moving must beat standing by more than 0.3. With no danger near and a fresh hit,
        // standing scores 0.6 * 6 + 0.3 = 3.9, so a direction that gains 0.2 tiles gets 3.8 and
        // the hero stays.
        var bestScore = Rate(from, Point2F.Zero, goal) + 0.3f;
        for (var degrees = 0f; degrees < 360f; degrees += 22.5f)
        {
            var score = Rate(from, MathHelpers.PolarDeg(speed, degrees), goal);
            if (score > bestScore) (best, bestScore) = (degrees, score);
        }

        return best;
    }

    /// <summary>Looks half a second ahead: how clear of danger this step stays, and how much nearer to the goal it leads.</summary>
    float Rate(Point2F from, Point2F step, Point2F? goal)
    {
        // Without a goal the gain is zero for all directions, and clearance alone decides.
        var target = goal ?? from;
        // Clearance starts at its cap of 0.6: dangers farther off than that make no difference.
        var (position, clearance, nearest) = (from, 0.6f, MathHelpers.Distance(from, target));
        for (var ticks = 3; ticks <= 15; ticks += 3)
        {
            var next = position + step * 3f;
            // A blocked step leaves the hero where it is, while the dangers move on.
            if (IsFree(next)) position = next;
            nearest = MathF.Min(nearest, MathHelpers.Distance(position, target));
            foreach (var danger in dangers)
                clearance = MathF.Min(clearance, MathHelpers.Distance(position, danger.Position + danger.Step * (float)ticks) - danger.Reach);
        }

        // The factor is 6 right after a hit, 3 after 100 ticks and 1 after 500.
        var caution = 6f / (1f + (room.Engine.Tick - lastHit) / 100f); // whoever has waited long enough runs for it
        return clearance * caution + MathHelpers.Distance(from, target) - nearest;
    }

    /// <summary>
    /// Enemies, splash areas and lines are taken as standing still; bullets alone get a step, their
    /// velocity per second divided by the ticks per second.
    /// </summary>
    void Watch(Point2F from)
    {
        var state = room.State;
        dangers.Clear();
        foreach (var enemy in state.Enemies)
            if (!state.Enemies.Npcs.Contains(enemy) && MathHelpers.Distance(from, state.Enemies.Positions[enemy].Position) < 5f)
                dangers.Add((state.Enemies.Positions[enemy].Position, default, 1.2f));

        foreach (var bullet in state.Bullets)
        {
            if (state.Bullets.Bullets[bullet].AttackerActor != ActorType.Enemy) continue;

            var velocity = state.Physics.GetBody(state.Bullets.Physics[bullet].Body).LinearVelocity.ToPoint2F();
            dangers.Add((state.Bullets.Positions[bullet].Position, velocity / (float)room.Data.Constants.TicksPerSecond, 0.7f));
        }

        foreach (var (id, area) in state.Damages.TargetDamages)
            if (area is { AttackerActor: ActorType.Enemy, BulletType: BulletType.Splash } && !state.Damages.SpawnDelay.Contains(id))
                dangers.Add((area.TargetPosition, default, area.Radius + 0.4f));

        // A line becomes a row of circles: length 2 gives five, at 0, 0.5, 1, 1.5 and 2. Their
        // reach of at least 0.4 lets neighbours overlap, so there is no gap to slip through.
        foreach (var (_, line) in state.AttackLines.AttackLines)
            for (var along = 0f; line.AttackerActor == ActorType.Enemy && along <= line.Length; along += 0.5f)
                dangers.Add((MathHelpers.PolarByPoints(line.StartPosition, line.TargetPosition, along), default, line.Width / 2f + 0.4f));
    }

    /// <summary>
    /// Testing the four corners is enough, since the square is 0.7 wide and no whole tile fits
    /// between them.
    /// </summary>
    bool IsFree(Point2F point)
    {
        const float radius = 0.35f;
        return IsFreeTile(point.X - radius, point.Y - radius) && IsFreeTile(point.X + radius, point.Y - radius)
            && IsFreeTile(point.X - radius, point.Y + radius) && IsFreeTile(point.X + radius, point.Y + radius);
    }

    bool IsFreeTile(float x, float y)
    {
        var state = room.State;
        // Past the upper edge there are no tiles to ask; the open doorway is the strip less than
        // 1.5 from the middle.
        if (y >= state.Height) return state.Physics.IsExitDoorOpened && MathF.Abs(x - state.Width / 2f) < 1.5f;
        // The bounds come before the lookup because the cast cuts towards zero: -0.3 would
        // otherwise pass for tile 0.
        return x >= 0f && y >= 0f && x < state.Width && state.PathFinder.Tiles[(int)x, (int)y].IsWalkable(Passes);
    }
}
