using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics;

namespace Simulation;

/// <summary>
/// What the simulated hero sees: only what a player has on the screen. He follows bodies with his eyes all the time, but a shot, a
/// mark, an aim line or a sudden run has to last <see cref="Skill.ReactionTicks"/> before he does anything about it.
/// </summary>
sealed class Lookout
{
    const float AimLineWidth = 0.6f;

    /// <summary>The figure of a hazard fills its cell, whatever its body does.</summary>
    const float HazardSize = 0.5f;

    /// <summary>Less than this in a tick is being pushed, not running.</summary>
    const float SlowestRun = 0.02f;

    enum Sign { Shot, Mark, Aim, Run, Spears }

    readonly Dictionary<(Sign, EntityId), (int First, int Last)> sightings = [];
    readonly Dictionary<EntityId, Point2F> lastPositions = [];
    GameState state = null!;

    public List<Danger> Dangers { get; } = [];

    float Margin => state.DescriptionsProvider.Constants.PlayerSizeRadius + Skill.SafetyMargin;

    /// <param name="isFleeing">Who is on the move wants a lead before he stops, or he would never get a shot off.</param>
    public void Look(GameState battle, bool isFleeing)
    {
        state = battle;
        Dangers.Clear();
        if (!state.HasFighters() && state.Spawns.Enemies.Count == 0) return;

        foreach (var enemy in state.Enemies) LookAt(enemy, isFleeing);
        LookAtShots();
        LookAtWarnings();
    }

    void LookAt(EntityId enemy, bool isFleeing)
    {
        var enemies = state.Enemies;
        if (enemies.Npcs.Contains(enemy) || enemies.Hides.Contains(enemy) || enemies.ShootingWalls.Contains(enemy)) return;
        if (enemies.Spears.TryGet(enemy, out var spears) && !(spears.State is SpearsState.Activate or SpearsState.Active && Notices(Sign.Spears, enemy)))
            return;

        var position = enemies.Positions[enemy].Position;
        var last = lastPositions.GetValueOrDefault(enemy, position);
        lastPositions[enemy] = position;
        var isRunning = MathHelpers.Distance(last, position) > SlowestRun && Notices(Sign.Run, enemy);

        var description = state.DescriptionsProvider.GetEnemy(enemies.Enemies[enemy].Id)!;
        var isChaser = description is { IgnoreToTarget: false, MoveType: EnemyMoveType.Walk or EnemyMoveType.Jump };
        var respect = !isChaser ? 0f : isFleeing ? Skill.Lead : Skill.Distance;
        var size = description.IgnoreToTarget ? HazardSize : description.Size;
        Dangers.Add(Danger.At(position, size + Margin + respect, isRunning ? position - last : default));
    }

    void LookAtShots()
    {
        var ticksPerSecond = (float)state.DescriptionsProvider.Constants.TicksPerSecond;
        foreach (var (id, bullet) in state.Bullets.Bullets)
        {
            if (bullet.AttackerActor != ActorType.Enemy || !Notices(Sign.Shot, id)) continue;

            var velocity = state.Physics.GetBody(state.Bullets.Physics[id].Body).LinearVelocity.ToPoint2F() / ticksPerSecond;
            Dangers.Add(Danger.At(state.Bullets.Positions[id].Position, bullet.Radius + Margin, velocity));
        }
    }

    void LookAtWarnings()
    {
        foreach (var (id, area) in state.Damages.TargetDamages)
            if (area is { AttackerActor: ActorType.Enemy, BulletType: BulletType.Splash } && !state.Damages.SpawnDelay.Contains(id) && Notices(Sign.Mark, id))
                Dangers.Add(Danger.At(area.TargetPosition, area.Radius + Margin));

        // A line that stops following is a new line for the battle, and the same one for the eye.
        foreach (var (id, line) in state.TrajectoryLines.LinePoints)
            if (Notices(Sign.Aim, state.TrajectoryLines.TrajectoryLines[id].Owner))
                Dangers.Add(new Danger(line.From, line.To, AimLineWidth / 2f + Margin));

        // A beam burns where its line was, so it is no news.
        foreach (var (_, beam) in state.AttackLines.AttackLines)
            if (beam.AttackerActor == ActorType.Enemy)
                Dangers.Add(new Danger(beam.StartPosition, beam.Target, beam.Width / 2f + Margin));
    }

    /// <summary>Whether a sign that is there now has been there long enough. Between two steps of a behaviour it may be gone for a tick or two.</summary>
    bool Notices(Sign sign, EntityId source)
    {
        const int blink = 3;
        var tick = state.EngineState.Tick;
        var first = sightings.TryGetValue((sign, source), out var seen) && tick - seen.Last <= blink ? seen.First : tick;
        sightings[(sign, source)] = (first, tick);
        return tick - first >= Skill.ReactionTicks;
    }
}
