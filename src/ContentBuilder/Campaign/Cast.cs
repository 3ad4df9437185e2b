using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Enemies;

namespace ContentBuilder.Campaign;

/// <summary>Somebody in a room, with the letter that stands for him in the drawing.</summary>
/// <param name="Wave">The wave that brings him, when he isn't there from the start.</param>
sealed record Part(EnemyDescription Being, char Letter, Cell Cell, Wave? Wave = null);

/// <summary>Who stands where when a step of a mission is played in a room. The same drawing serves many missions.</summary>
sealed class Cast
{
    readonly MissionPlan plan;
    readonly StepPlan step;
    readonly BattleContent battle;
    readonly Dictionary<string, int> turns = [];

    public Cast(Room room, MissionPlan plan, StepPlan step, BattleContent battle)
    {
        Room = room;
        this.plan = plan;
        this.step = step;
        this.battle = battle;
        foreach (var cell in room.Cells.Where(cell => room[cell] is not (Room.Floor or Room.Wall or Room.Water or Room.Hero)))
            Parts.Add(new Part(Fill(room[cell]), room[cell], cell));

        var present = Parts.ToList();
        foreach (var wave in room.Waves)
        {
            if (wave.Ticks == null)
                present.RemoveAll(part => part.Being.IsFighter);
            foreach (var letter in wave.Letters)
            {
                present.Add(new Part(Fill(letter), letter, FreeCell(wave, present), wave));
                Parts.Add(present[^1]);
            }
        }

        // The battle itself brings the demon after a boss.
        Last = step == plan.Steps[^1] && plan.End is { Type: not EnemyType.Demon } ? plan.End : null;
    }

    public Room Room { get; }
    public List<Part> Parts { get; } = [];

    /// <summary>The character who comes alone in a last wave.</summary>
    public EnemyDescription? Last { get; }

    EnemyDescription Fill(char letter) => Room.Legends.GetValueOrDefault(letter) switch
    {
        Hazard hazard => battle.Enemy(hazard.Type, hazard.Place),
        NamedEnemy named => battle.Enemy(named.Name, named.Place) is { IsFighter: true } fighter
            ? fighter
            : throw new ContentException(named.Place, $"{named.Name} is no monster; write saw, spikes, spears or turret, and N for a character"),
        _ => letter == Room.Character ? Character() : InTurn(letter),
    };

    EnemyDescription Character() => battle.Enemy(step.Kind switch
    {
        StepKind.Angel => EnemyType.Angel,
        StepKind.Wheel => EnemyType.Roulette,
        _ when plan.IsTutorial => EnemyType.Tutorial,
        _ => throw new ContentException(step.Place, $"room \"{Room.Name}\" has a place for a character, and this step has none; take another room"),
    }, step.Place);

    /// <summary>
    /// The next enemy for a role. Where the step is limited to some enemies, it is one that the mission has in the role, or else the first.
    /// </summary>
    EnemyDescription InTurn(char role)
    {
        var kinds = plan.Kinds.GetValueOrDefault(role, []);
        if (step.Only is { } only)
            kinds = kinds.Intersect(only).ToArray() is { Length: > 0 } fitting ? fitting : [only[0]];
        if (kinds.Length == 0)
            throw new ContentException(step.Place, $"room \"{Room.Name}\" asks for the role \"{role}\"; add \"{role} ENEMY\" to the mission");

        var key = string.Join(' ', kinds.Select(kind => kind.Id));
        turns[key] = turns.GetValueOrDefault(key) + 1;
        return kinds[(turns[key] - 1) % kinds.Length];
    }

    /// <summary>A wave takes those cells of the upper half that the hero can walk to and that are farthest from everybody.</summary>
    Cell FreeCell(Wave wave, List<Part> present)
    {
        var taken = present.Select(part => part.Cell).Append(Room.Start).ToList();
        var open = Room.Reach(Room.Start, (_, to) => Room.IsGround(to));
        var free = Room.Cells.Where(cell => cell.Y >= Room.Height / 2.0 && open.Contains(cell) && !taken.Contains(cell)).ToList();
        return free.Count > 0
            ? free.MaxBy(cell => taken.Min(cell.DistanceTo))
            : throw new ContentException(wave.Place, "the upper half has no free cell left for this wave; let fewer enemies come");
    }
}
