using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;

namespace Simulation;

/// <summary>
/// Plays one level like a careful player: out of the way of what is coming, else near enough to an enemy to shoot and standing
/// still for it, and out through the door in the end. Loot needs no walk: it flies to the hero. He only reads the battle.
/// </summary>
public sealed class SimulatedHero(int seed = 1)
{
    /// <summary>The ticks between the moments of a step that he looks at.</summary>
    const int Stride = 3;

    Lookout lookout = new();
    readonly List<Point2F> path = [];
    readonly Random detours = new(seed), lapses = new(seed);
    GameState state = null!;
    MoveAbility passes;
    Point2F? detour;
    (Point2F Position, long Health, int Since) progress;
    int lastHit;
    bool isMoving, isAttentive = true;

    /// <summary>While he overlooks danger he walks only to find a shot and to leave.</summary>
    public Attention Attention { get; init; } = Attention.Careful;

    int Tick => state.EngineState.Tick;

    /// <summary>Where he walks next, in degrees (0 is to the right, 90 to the door), or nothing to stand and shoot. Ask once a tick.</summary>
    public float? Steer(GameState battle)
    {
        state = battle;
        var hero = state.Players.GetEntityId(0);
        if (hero.Id == 0)
            return null;

        passes = state.Players.Abilities[hero].Abilities.ToMoveAbilities();
        if (Tick % state.DescriptionsProvider.Constants.TicksPerSecond == 0)
        {
            isAttentive = lapses.Next(100) < (int)Attention;
            if (!isAttentive)
                lookout = new Lookout(); // when he looks up again, he has to react anew
        }
        if (isAttentive)
            lookout.Look(state, isMoving);

        var position = state.Players.Positions[hero].Position;
        var direction = Choose(position, FindDetour(position) ?? FindGoal(position));
        isMoving = direction != null;
        return direction;
    }

    /// <summary>When he gets nowhere for a while, and hits nobody either, he tries another place.</summary>
    Point2F? FindDetour(Point2F from)
    {
        const int patience = 90, length = 45;
        var health = 0L;
        foreach (var enemy in state.Enemies)
            health += state.Enemies.Healths[enemy].Health;
        if (health != progress.Health)
            lastHit = Tick;
        if (health != progress.Health || MathHelpers.Distance(from, progress.Position) > 1f)
            progress = (from, health, Tick);

        var waited = Tick - progress.Since;
        if (waited == patience)
            detour = new Point2F(detours.Next(state.Width) + 0.5f, detours.Next(state.Height) + 0.5f);
        if (waited > patience + length)
            progress.Since = Tick;
        if (detour is { } place && (MathHelpers.Distance(from, place) < 0.5f || waited > patience + length || lastHit == Tick))
            detour = null;
        return detour is { } target ? NextOnTheWay(from, target) : null;
    }

    Point2F? FindGoal(Point2F from)
    {
        foreach (var (npc, _) in state.Enemies.Npcs)
            if (!state.Physics.IsExitDoorOpened)
                return NextOnTheWay(from, state.Enemies.Positions[npc].Position);
        if (state.IsCleared())
            return NextOnTheWayOut(from);

        // He shoots at whom the battle chooses for him, and one step makes it choose anew.
        var target = state.Players.Targets[state.Players.GetEntityId(0)].Target;
        if (!state.Enemies.Contains(target))
            return null;

        var at = state.Enemies.Positions[target].Position;
        return HasShot(from, at) ? null : NextOnTheWay(from, at);
    }

    /// <summary>An arrow is broader than a line of sight, and catches on corners.</summary>
    bool HasShot(Point2F from, Point2F at)
    {
        const float arrowRadius = 0.2f, pointBlank = 2f;
        var distance = MathHelpers.Distance(from, at);
        if (distance > Skill.ShootingRange || !FindTargetHelper.CanDamage(from, at, state))
            return false;

        var side = MathHelpers.PolarRad(arrowRadius, MathHelpers.GetAngleRadian(from, at) + MathF.PI / 2f);
        return distance < pointBlank || (FindTargetHelper.CanDamage(from + side, at, state) && FindTargetHelper.CanDamage(from - side, at, state));
    }

    Point2F NextOnTheWayOut(Point2F from)
    {
        var door = new Point2F(state.Width / 2f, state.Height - 0.5f);
        var isAtTheDoor = from.Y > door.Y - 0.5f && MathF.Abs(from.X - door.X) < 1f;
        return isAtTheDoor ? door + new Point2F(0f, 10.5f) : NextOnTheWay(from, door);
    }

    Point2F NextOnTheWay(Point2F from, Point2F to)
    {
        path.Clear();
        state.PathFinder.Find(new PathSettings { Radius = PathFinder.MaxRadius, MoveAbility = passes, MoveDiagonals = true }, from, to, path);
        return path.Count > 2 && MathHelpers.Distance(from, path[1]) < 0.3f ? path[2] : path[1];
    }

    /// <summary>The best of sixteen directions; none when standing still, and so shooting, is about as good.</summary>
    float? Choose(Point2F from, Point2F? goal)
    {
        const float worthOfStanding = 0.3f;
        var standing = Rate(from, Point2F.Zero, goal);
        if (goal == null && standing == 0f)
            return null;

        var constants = state.DescriptionsProvider.Constants;
        var speed = constants.PlayerMoveDistancePerTick / constants.TicksPerSecond;
        float? best = null;
        var bestScore = standing + worthOfStanding;
        for (var degrees = 0f; degrees < 360f; degrees += 22.5f)
        {
            var score = Rate(from, MathHelpers.PolarDeg(speed, degrees), goal);
            if (score > bestScore)
                (best, bestScore) = (degrees, score);
        }

        return best;
    }

    /// <summary>How much nearer to the goal this step leads when he keeps it up, less how deep into danger.</summary>
    float Rate(Point2F from, Point2F step, Point2F? goal)
    {
        var target = goal ?? from;
        var position = from;
        var nearest = MathHelpers.Distance(from, target);
        var risk = 0f;
        for (var ticks = Stride; ticks <= Skill.Foresight; ticks += Stride)
        {
            var next = position + step * (float)Stride;
            if (IsFree(next))
                position = next;
            nearest = MathF.Min(nearest, MathHelpers.Distance(position, target));
            foreach (var danger in lookout.Dangers)
                risk += MathF.Max(0f, danger.Depth(position, ticks));
        }

        var caution = 4f / (1f + (Tick - lastHit) / 100f); // the longer he has hit nobody, the more he dares
        return MathHelpers.Distance(from, target) - nearest - risk * caution;
    }

    bool IsFree(Point2F point)
    {
        const float radius = 0.35f;
        return IsFreeTile(point.X - radius, point.Y - radius) && IsFreeTile(point.X + radius, point.Y - radius)
            && IsFreeTile(point.X - radius, point.Y + radius) && IsFreeTile(point.X + radius, point.Y + radius);
    }

    bool IsFreeTile(float x, float y)
    {
        if (y >= state.Height)
            return state.Physics.IsExitDoorOpened && MathF.Abs(x - state.Width / 2f) < 1.5f;
        return x >= 0f && y >= 0f && x < state.Width && state.PathFinder.Tiles[(int)x, (int)y].IsWalkable(passes);
    }
}
