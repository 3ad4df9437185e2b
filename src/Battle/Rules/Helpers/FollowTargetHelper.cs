using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using FindWallResult = Kalvo.Engine.Game.Helpers.PhysicHelper.FindWallResult;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>
/// The lines by which an enemy shows its aim. They form one chain: the line to the target, its reflections, then each extra line with
/// its own. An extra line has an angle to the aim, and a reflection has the angle 0: that tells them apart.
/// </summary>
public static class FollowTargetHelper
{
    public struct GenerateLineInfo
    {
        public Point2F StartPosition;
        public Point2F EndPosition;

        /// <summary>Degrees from the aim.</summary>
        public float Angle;
        public int BouncyWall;
        public EntityId Owner;
        public CollisionMask BulletMask;
        public CollisionMask WorldMask;
    }

    /// <summary>Adds a line for each direction in which a weapon of this kind would shoot besides the front.</summary>
    public static void InitializeLines(
        EntityId last, GameState state, Point2F start, Point2F end, WeaponAbility ability, int bouncyWall,
        CollisionMask bulletMask, CollisionMask worldMask, int trajectoryLineId)
    {
        var info = new GenerateLineInfo
        {
            StartPosition = start,
            EndPosition = end,
            BouncyWall = bouncyWall,
            Owner = state.TrajectoryLines.TrajectoryLines[last].Owner,
            BulletMask = bulletMask,
            WorldMask = worldMask,
        };
        if (ability.Sides > 0)
            AddPair(90);
        if (ability.Back != 0)
            Add(180);
        AddDiagonals(ability.FrontDiagonals, 0);
        AddDiagonals(ability.BackDiagonals, 90);

        void AddDiagonals(int count, int from)
        {
            for (var i = 1; i <= count; i++)
                AddPair(from + Volley.Diagonal(i, count));
        }

        void AddPair(int angle)
        {
            Add(angle);
            Add(-angle);
        }

        void Add(int angle)
        {
            info.Angle = angle;
            last = GenerateLine(state, ref info, ref last, trajectoryLineId);
        }
    }

    /// <summary>Adds a line and its reflections; none when it would meet no wall. Gives the last line of the chain.</summary>
    public static EntityId GenerateLine(GameState state, ref GenerateLineInfo info, ref EntityId current, int trajectoryLineId)
    {
        var point = GetPoint(info.StartPosition, info.EndPosition, info.Angle);
        var wall = PhysicHelper.FindObstacleToBullet(info.StartPosition, point, state, info.BulletMask, info.WorldMask);
        if (!wall.Result)
            return current;

        current = Append(state, current, info.Owner, info.StartPosition, wall, info.Angle, trajectoryLineId);
        return CalculateBouncyWalls(state, info.BouncyWall, current, info.Owner, info.BulletMask, info.WorldMask, trajectoryLineId);
    }

    /// <summary>Adds the reflections of a line, as far as they meet walls. Gives the last line of the chain.</summary>
    public static EntityId CalculateBouncyWalls(
        GameState state, int bouncyWall, EntityId current, EntityId owner, CollisionMask category, CollisionMask mask, int trajectoryLineId)
    {
        for (; bouncyWall > 0; bouncyWall--)
        {
            var from = state.TrajectoryLines.LinePoints[current].To;
            var wall = FindReflection(state, current, category, mask);
            if (!wall.Result)
                break;
            current = Append(state, current, owner, from, wall, 0f, trajectoryLineId);
        }

        return current;
    }

    /// <summary>Moves all lines after the first to a new aim. One that would meet no wall now stays as it was.</summary>
    public static void UpdateLines(EntityId root, GameState state, Point2F start, Point2F end, CollisionMask category, CollisionMask mask)
    {
        var lines = state.TrajectoryLines;
        var previous = root;
        for (var line = lines.TrajectoryLines[root].Next; line != EntityId.Empty; line = lines.TrajectoryLines[line].Next)
        {
            var angle = lines.LinePoints[line].Angle;
            var isReflection = MathF.Abs(angle) <= float.Epsilon;
            var from = isReflection ? lines.LinePoints[previous].To : start;
            var wall = isReflection
                ? FindReflection(state, previous, category, mask)
                : PhysicHelper.FindObstacleToBullet(start, GetPoint(start, end, angle), state, category, mask);
            if (wall.Result)
                lines.Update(line, from, wall.Point, wall.Normal, sendToOutput: true);
            previous = line;
        }
    }

    /// <summary>The point one cell from the start, in the direction of the end turned by so many degrees.</summary>
    public static Point2F GetPoint(Point2F start, Point2F end, float angle) =>
        start + MathHelpers.PolarRad(1f, MathHelpers.Deg2Rad(angle) + MathHelpers.GetAngleRadian(start, end));

    public static void ClearLines(GameState state, EntityId root)
    {
        while (state.TrajectoryLines.Contains(root))
        {
            var next = state.TrajectoryLines.TrajectoryLines[root].Next;
            state.TrajectoryLines.Delete(root);
            root = next;
        }
    }

    static EntityId Append(GameState state, EntityId last, EntityId owner, Point2F from, in FindWallResult wall, float angle, int trajectoryLineId)
    {
        var line = state.TrajectoryLines.AddLine(owner, from, wall.Point, wall.Normal, angle, sendToOutput: true, trajectoryLineId);
        state.TrajectoryLines.SetNext(last, line);
        return line;
    }

    /// <summary>What a line meets after its bounce. A line without length has no direction to bounce in.</summary>
    static FindWallResult FindReflection(GameState state, EntityId line, CollisionMask category, CollisionMask mask)
    {
        var points = state.TrajectoryLines.LinePoints[line];
        if (points.From == points.To)
            return default;

        var segment = PhysicHelper.Segment(points.From, points.To, state);
        return PhysicHelper.FindObstacleToBullet(points.To, PhysicHelper.ProjectOntoNormal(segment, points.To, points.Normal), state, category, mask);
    }
}
