using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using Simulation;

namespace Balance;

/// <summary>Plays a level to its end and notes what a designer wants to know of it.</summary>
sealed class LevelResult
{
    /// <summary>A level that takes longer is given up, and counts as lost.</summary>
    const int MostSeconds = 180;

    /// <summary>An enemy that neither gets anywhere nor attacks for this long is idle or stuck.</summary>
    const int IdleTicks = 300;

    /// <summary>A push may take a walker over the edge of a wall for a moment.</summary>
    const int WedgedTicks = 60;

    readonly PlayableContent content;

    /// <summary>The kind of every enemy so far, and for a beam that of its owner.</summary>
    readonly Dictionary<UniqueId, int> kinds = [];

    readonly Dictionary<UniqueId, (Point2F Position, int Tick)> lastActive = [];
    readonly Dictionary<UniqueId, int> lastFree = [];
    readonly Lookalikes lookalikes = new();

    public LevelResult(PlayableContent content, GameLevel level, PlayerDescription player, SimulatedHero hero, int seed)
    {
        this.content = content;
        Level = level;
        FullHealth = player.TotalHealth;

        // Reports keep thousands of results: none may hold on to its battle.
        var run = content.Start(level, player, hero, seed);
        run.OnOutput += output => Note(output, run.State);

        var ticksPerSecond = content.Battle.Constants.TicksPerSecond;
        while (!run.Engine.State.IsExited && run.Engine.Tick < MostSeconds * ticksPerSecond)
        {
            WatchEnemies(run.State);
            lookalikes.Watch(run.State);
            var isFighting = run.State.HasFighters();
            run.Step();
            if (!isFighting)
                continue;

            FightTicks++;
            if (run.HasStood)
                StandingTicks++;
        }

        IsWon = run.Engine.State.ExitState == ExitReason.Success;
        Seconds = run.Engine.Tick / (double)ticksPerSecond;
        if (IsWon)
            Health = run.State.Players.Healths[run.State.Players.GetEntityId(0)].Health;
        if (!run.Engine.State.IsExited)
            LastAttacker = "the clock";
    }

    public GameLevel Level { get; }
    public bool IsWon { get; }
    public double Seconds { get; }
    public int FightTicks { get; }
    public int StandingTicks { get; }
    public int Health { get; }
    public int FullHealth { get; }
    public int Kills { get; private set; }

    /// <summary>The enemies that were on fire, and those that were frozen, at any time.</summary>
    public HashSet<UniqueId> Ignited { get; } = [];

    /// <inheritdoc cref="Ignited"/>
    public HashSet<UniqueId> Frozen { get; } = [];

    /// <summary>A boss announces each phase after the first by a roar.</summary>
    public int Roars { get; private set; }

    /// <summary>The damage that the hero took, by the enemy's name.</summary>
    public Dictionary<string, int> Wounds { get; } = [];

    public string? LastAttacker { get; private set; }

    /// <summary>The ids of the items that were picked up.</summary>
    public List<(LootType Type, int Id)> Items { get; } = [];

    /// <summary>Enemies that were idle, stuck or inside a wall.</summary>
    public SortedSet<string> Faults { get; } = [];

    /// <inheritdoc cref="Lookalikes.HasSeveral"/>
    public bool HasSeveral => lookalikes.HasSeveral;

    /// <inheritdoc cref="Lookalikes.Merged"/>
    public List<int> Merged => lookalikes.Merged;

    public double HealthLost => Wounds.Values.Sum() / (double)FullHealth;

    void Note(Output output, GameState state)
    {
        switch (output)
        {
            case DamageOutput hit when !kinds.ContainsKey(hit.Target):
                LastAttacker = kinds.TryGetValue(hit.Attacker, out var kind) ? content.NameOf(kind) : "somebody";
                Wounds[LastAttacker] = Wounds.GetValueOrDefault(LastAttacker) + hit.HealthReduced;
                NoteActive(hit.Attacker, state);
                break;
            case HealthOutput { Current: <= 0 } health when kinds.ContainsKey(health.UniqueId): Kills++; break;
            case EnemyWeaknessStateOutput suffering:
                if ((suffering.Weakness & Weakness.Fire) != 0)
                    Ignited.Add(suffering.Enemy);
                if (suffering.Weakness.IsFreeze())
                    Frozen.Add(suffering.Enemy);
                break;
            case SpawnEnemyOutput spawn: kinds[spawn.UniqueId] = spawn.Id; break;
            case LineAttackOutput beam when state.Enemies.Count > 0:
                var enemies = state.Enemies;
                kinds[beam.UniqueId] = enemies.Enemies[enemies.MinBy(enemy => MathHelpers.Distance(enemies.Positions[enemy].Position, beam.Start))].Id;
                break;
            case PrepareToAttackOutput windUp: NoteActive(windUp.UniqueId, state); break;
            case RotateToPointOutput aim: NoteActive(aim.Actor, state); break;
            case EnemyAnimationOutput cue:
                NoteActive(cue.Target, state);
                if (cue.Animation == Animation.AttackUltimate)
                    Roars++;
                break;
            case FinishOutput finish:
                NoteItems(LootType.Weapon, finish.WeaponsId);
                NoteItems(LootType.Armor, finish.ArmorsId);
                NoteItems(LootType.Totem, finish.TotemsId);
                NoteItems(LootType.Pet, finish.Pets);
                break;
        }
    }

    void NoteItems(LootType type, int[]? ids) => Items.AddRange((ids ?? []).Select(id => (type, id)));

    void NoteActive(UniqueId enemy, GameState state)
    {
        if (lastActive.TryGetValue(enemy, out var last))
            lastActive[enemy] = last with { Tick = state.EngineState.Tick };
    }

    void WatchEnemies(GameState state)
    {
        foreach (var (id, enemy) in state.Enemies.Enemies)
        {
            kinds[id] = enemy.Id;
            if (!state.Enemies.IgnoreToExit.Contains(id))
                Watch(state, id, enemy.Id);
        }
    }

    void Watch(GameState state, EntityId enemy, int kind)
    {
        var tick = state.EngineState.Tick;
        var position = state.Enemies.Positions[enemy].Position;
        if (!lastActive.TryGetValue(enemy, out var last) || MathHelpers.Distance(last.Position, position) > 1f)
            lastActive[enemy] = (position, tick);
        else if (tick - last.Tick == IdleTicks)
            Faults.Add($"{content.NameOf(kind)} does nothing at {position.X:0.0}, {position.Y:0.0}");

        var isInside = position is { X: >= 0f, Y: >= 0f } && position.X < state.Width && position.Y < state.Height;
        var isFree = isInside && state.PathFinder.Tiles[(int)position.X, (int)position.Y].IsWalkable(state.Enemies.MoveAbilities[enemy].MoveAbility);
        if (isFree || !lastFree.TryGetValue(enemy, out var freeAt))
            lastFree[enemy] = tick;
        else if (tick - freeAt == WedgedTicks)
            Faults.Add($"{content.NameOf(kind)} is wedged at {position.X:0.0}, {position.Y:0.0}");
    }
}
