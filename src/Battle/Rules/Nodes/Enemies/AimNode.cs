/*
 * Holds an enemy in an aiming phase, fixes the point it aims at and can draw trajectory lines
 * meanwhile. OnEnter checks the target, starts the count, fixes the aim and draws; Execute counts
 * down and calls Follow; OnExit clears the lines. The subclasses differ in Follow and OnDrawn: one
 * fixes the aim anew on each counted run, the other leaves it as it was on entry. TrajectoryRoot
 * in the enemy's state links Draw, Redraw and OnExit.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>
/// Keeps an aim for a while and, if asked, shows it by lines: one to the target, and one for each extra shot, all of them bounced off walls.
/// The aim stays fixed for the attack that follows.
/// </summary>
[Category(Categories.Behaviours)]
public abstract class AimNode : EnemyNode
{
    protected const CollisionMask Category = CollisionMask.BulletEnemy;

    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly InputSlot<int> FollowTicks = new();
    [Slot(3)] public readonly InputSlot<bool> Discard = new();
    [Slot(4)] public readonly InputSlot<bool> DrawLine = new();
    [Slot(5)] public readonly OutputFlow Fail = new();

    /// <summary>Whether the line to the target itself is shown.</summary>
    [Field(0)] public int Front;
    [Field(1)] public int Back;
    [Field(2)] public int Sides;
    [Field(3)] public int FrontDiagonals;
    [Field(4)] public int BackDiagonals;
    [Field(5)] public bool ThroughWalls;
    [Field(8)] public int BouncyWalls;
    [Field(9)] public int TrajectoryLineId;
    [Field(10)] public bool TroughPlayer;

    protected abstract bool HasReflections { get; }

    /// <summary>
    /// Called at the end of Draw, so only when DrawLine is true on entry. The end passed is that of
    /// the line to the target, before any bounce.
    /// </summary>
    protected virtual void OnDrawn(EnemyInfo enemy, GameState state, Point2F end) { }

    /// <summary>
    /// Called once for each counted run, after the count has gone down; not on a run that leaves
    /// the node or finds the enemy frozen.
    /// </summary>
    protected virtual void Follow(EnemyInfo enemy, ExecuteContext context) { }

    /// <summary>
    /// The extra lines get this mask as it is, while FindEnd replaces it with the wall mask when
    /// ThroughWalls is set.
    /// </summary>
    CollisionMask WallMask => BouncyWalls > 0 || TroughPlayer ? CollisionMask.WallObstacle : CollisionMask.Player;

    /// <summary>
    /// Despite its name this also serves the line to the target, in FindEnd. The bounce calculation
    /// takes the plain Category instead.
    /// </summary>
    CollisionMask ExtraCategory => ThroughWalls ? Category : Category | CollisionMask.WallObstacle;

    protected sealed override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        // Must come before FixAim and Draw, which look up the target's position by this id.
        if (!state.Contains(enemy.StateComponent.TargetId))
        {
            context.Next(Fail);
            return;
        }

        enemy.RemainingTicks = FollowTicks.Read(context);
        FixAim(enemy, state);
        if (DrawLine.Read(context))
            Draw(enemy, state);
    }

    protected sealed override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        // Tested first, so Discard wins even on the run where the count has ended, and it also
        // works on a frozen enemy.
        if (Discard.Read(context))
        {
            context.Next(Fail);
            return;
        }

        // Tested before the decrement: FollowTicks of 3 gives three counted runs (3 to 2, 2 to 1,
        // 1 to 0) and Success on the fourth, while 0 succeeds on the first. It also precedes the
        // target check, so an aim that has run its time succeeds even if the target is gone by
        // then.
        if (enemy.RemainingTicks < 1)
        {
            context.Next(Success);
            return;
        }

        var state = context.GameState;
        // A frozen enemy keeps its count, so the aim lasts longer by the frozen time, and a lost
        // target is noticed only after the thaw.
        if (state.Enemies.Freeze.Contains(enemy.EntityId))
            return;

        if (!state.Contains(enemy.StateComponent.TargetId))
        {
            context.Next(Fail);
            return;
        }

        enemy.RemainingTicks--;
        Follow(enemy, context);
    }

    protected sealed override void OnExit(OutputSlot slot, EnemyInfo enemy, ExecuteContext context)
    {
        if (DrawLine.Read(context))
            FollowTargetHelper.ClearLines(context.GameState, enemy.StateComponent.TrajectoryRoot);
    }

    /// <summary>
    /// Needs a target present among the players. Position and flag are written together, because
    /// readers such as AimOf use the position only while the flag is set.
    /// </summary>
    protected static void FixAim(EnemyInfo enemy, GameState state)
    {
        ref var behaviour = ref enemy.StateComponent;
        behaviour.TargetFixedPosition = state.Players.Positions[behaviour.TargetId].Position;
        behaviour.IsTargetFixedPositionValid = true;
    }

    /// <summary>Moves the lines to where the target is now.</summary>
    protected void Redraw(EnemyInfo enemy, GameState state)
    {
        var start = enemy.PositionComponent.Position;
        var (end, normal) = FindEnd(enemy, state);
        var root = enemy.StateComponent.TrajectoryRoot;
        if (state.TrajectoryLines.Contains(root))
        {
            var line = state.TrajectoryLines.LinePoints[root];
            // With both ends unmoved the lines are left alone; the turn below is reported either
            // way.
            if (line.From != start || line.To != end)
            {
                state.TrajectoryLines.Update(root, start, end, normal, sendToOutput: Front != 0);
                FollowTargetHelper.UpdateLines(root, state, start, end, ExtraCategory, WallMask);
            }
        }

        ReportTurn(enemy, state, end);
    }

    void Draw(EnemyInfo enemy, GameState state)
    {
        var start = enemy.PositionComponent.Position;
        var (end, normal) = FindEnd(enemy, state);
        // The root line is added even when Front is 0 and is then only kept from the output, since
        // the bounces, the extra lines, Redraw and the clearing on exit all start from it.
        var root = state.TrajectoryLines.AddLine(enemy.EntityId, start, end, normal, 0f, sendToOutput: Front != 0, TrajectoryLineId);
        enemy.StateComponent.TrajectoryRoot = root;

        // The extra lines are built on from the result of the bounce calculation, or from the root
        // when this node has no reflections.
        var last = HasReflections
            ? FollowTargetHelper.CalculateBouncyWalls(state, BouncyWalls, root, enemy.EntityId, Category, WallMask, TrajectoryLineId)
            : root;
        var extraLines = new WeaponAbility { Front = Front, Back = Back, Sides = Sides, FrontDiagonals = FrontDiagonals, BackDiagonals = BackDiagonals };
        FollowTargetHelper.InitializeLines(last, state, start, end, extraLines, BouncyWalls, ExtraCategory, WallMask, TrajectoryLineId);
        OnDrawn(enemy, state, end);
    }

    /// <summary>Where the line to the target ends: at the target, or at the wall before or behind it.</summary>
    (Point2F End, Point2F Normal) FindEnd(EnemyInfo enemy, GameState state)
    {
        var start = enemy.PositionComponent.Position;
        var target = state.Players.Positions[enemy.StateComponent.TargetId].Position;
        // Neither walls nor the player stop this line, so no search is made and it ends exactly at
        // the target. With TroughPlayer set as well, the search below looks for a wall.
        if (ThroughWalls && !TroughPlayer)
            return (target, Point2F.Zero);

        var wall = PhysicHelper.FindObstacleToBullet(start, target, state, ExtraCategory, ThroughWalls ? CollisionMask.WallObstacle : WallMask);
        // The normal is zero for a line that passes through walls, even if a wall point ends it,
        // so that end carries no surface direction.
        return (wall.Result ? wall.Point : target, ThroughWalls ? Point2F.Zero : wall.Normal);
    }
}

/// <summary>The aim and its lines move with the target.</summary>
[ExecuteImmediately]
public sealed class FollowTargetNode : AimNode
{
    protected override bool HasReflections => Front != 0;

    protected override void Follow(EnemyInfo enemy, ExecuteContext context)
    {
        FixAim(enemy, context.GameState);
        if (DrawLine.Read(context))
            Redraw(enemy, context.GameState);
    }
}

/// <summary>The aim stays where the target was at first.</summary>
[ExecuteImmediately]
public sealed class StaticFollowTargetNode : AimNode
{
    protected override bool HasReflections => true;

    protected override void OnDrawn(EnemyInfo enemy, GameState state, Point2F end) => ReportTurn(enemy, state, end);
}
