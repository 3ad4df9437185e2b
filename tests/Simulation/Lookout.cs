using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Physics;

namespace Simulation;

/// <summary>
/// What the simulated hero sees: only what a player has on the screen, and all of it <see cref="Skill.ReactionTicks"/> late. A shot, a mark
/// or an aim line has to last that long before he does anything about it, and a monster is where its last known run would have taken it.
/// </summary>
sealed class Lookout
{
    /// <summary>The figure of a hazard fills its cell, whatever its body does.</summary>
    const float HazardSize = 0.5f;

    enum Sign { Shot, Mark, Aim, Spears }

    readonly Dictionary<(Sign, EntityId), (int First, int Last)> sightings = [];
    readonly Dictionary<EntityId, Track> tracks = [];

    /// <summary>The lines that stay on the screen after their aim, each until its own beam burns.</summary>
    readonly Dictionary<EntityId, (EntityId Owner, Danger Danger)> spokes = [];
    GameState state = null!;

    public List<Danger> Dangers { get; } = [];

    float Margin => state.DescriptionsProvider.Constants.PlayerSizeRadius + Skill.SafetyMargin;

    /// <param name="isFleeing">A hero on the move wants a lead before he stops, or he would never get a shot off.</param>
    public void Look(GameState battle, bool isFleeing)
    {
        state = battle;
        Dangers.Clear();
        if (!state.HasFighters() && state.Spawns.Enemies.Count == 0)
            return;

        foreach (var enemy in state.Enemies)
            LookAt(enemy, isFleeing);
        LookAtShots();
        LookAtWarnings();
    }

    void LookAt(EntityId enemy, bool isFleeing)
    {
        var enemies = state.Enemies;
        if (enemies.Npcs.Contains(enemy) || enemies.ShootingWalls.Contains(enemy))
            return;
        if (enemies.Hides.Contains(enemy))
        {
            tracks.Remove(enemy);
            return;
        }

        if (enemies.Spears.TryGet(enemy, out var spears) && !(spears.State is SpearsState.Activate or SpearsState.Active && Notices(Sign.Spears, enemy)))
            return;

        if (!tracks.TryGetValue(enemy, out var track))
            tracks[enemy] = track = new Track(enemies.Positions[enemy].Position);
        var (position, velocity) = track.Guess(enemies.Positions[enemy].Position);

        var description = state.DescriptionsProvider.GetEnemy(enemies.Enemies[enemy].Id)!;
        var isChaser = description is { IgnoreToTarget: false, MoveType: EnemyMoveType.Walk or EnemyMoveType.Jump };
        var respect = !isChaser ? 0f : isFleeing ? Skill.Lead : Skill.Distance;
        var size = description.IgnoreToTarget ? HazardSize : description.Size;
        Dangers.Add(Danger.At(position, size + Margin + respect, velocity));
    }

    void LookAtShots()
    {
        var ticksPerSecond = (float)state.DescriptionsProvider.Constants.TicksPerSecond;
        foreach (var (id, bullet) in state.Bullets.Bullets)
        {
            if (bullet.AttackerActor != ActorType.Enemy || !Notices(Sign.Shot, id))
                continue;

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
        {
            var aim = state.TrajectoryLines.TrajectoryLines[id];
            var danger = new Danger(line.From, line.To, HalfWidthOf(aim.TrajectoryLineId, aim.Owner) + Margin);
            if (state.DescriptionsProvider.GetTrajectoryLine(aim.TrajectoryLineId)?.View == "spoke")
                spokes[id] = (aim.Owner, danger);
            else if (Notices(Sign.Aim, aim.Owner))
                Dangers.Add(danger);
        }
        LookAtSpokes();

        // A beam burns where its line was, so it is no news.
        foreach (var (_, beam) in state.AttackLines.AttackLines)
            if (beam.AttackerActor == ActorType.Enemy)
                Dangers.Add(new Danger(beam.StartPosition, beam.Target, beam.Width / 2f + Margin));
    }

    void LookAtSpokes()
    {
        foreach (var (id, (owner, danger)) in spokes)
        {
            var isOver = !state.TrajectoryLines.Contains(id) && (!state.Enemies.Contains(owner) || IsBurning(danger));
            if (isOver)
                spokes.Remove(id);
            else if (Notices(Sign.Aim, owner))
                Dangers.Add(danger);
        }
    }

    bool IsBurning(Danger line)
    {
        foreach (var (_, beam) in state.AttackLines.AttackLines)
            if (new Danger(beam.StartPosition, beam.Target, Reach: 0.1f).Depth(line.To, ticks: 0) > 0f)
                return true;
        return false;
    }

    /// <summary>
    /// Half the width of the line as it is drawn. A charge takes the room of its runner, who ends anywhere on the cell that he aims at.
    /// </summary>
    float HalfWidthOf(int line, EntityId owner) => state.DescriptionsProvider.GetTrajectoryLine(line)?.View switch
    {
        "charge" when state.Enemies.Contains(owner) => state.DescriptionsProvider.GetEnemy(state.Enemies.Enemies[owner].Id)!.Size + 0.5f,
        "beam" or "spoke" => 0.55f,
        _ => 0.3f,
    };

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
