using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Roulette;

namespace ContentBuilder.Battle;

/// <summary>The battle's data while it is read.</summary>
sealed class BattleContent(Problems problems, Names names, RecordReader records)
{
    public Problems Problems { get; } = problems;
    public Names Names { get; } = names;
    public RecordReader Records { get; } = records;
    public RarityTable Rarities { get; } = new();

    public KalvoDescriptions Battle { get; } = new()
    {
        Obstacles = [], Enemies = [], Bullets = [], PointAttacks = [], TrajectoryLines = [], Weapons = [], WeaponAttacks = [], Armors = [],
        Totems = [], Pets = [], PetDPS = [], Buddies = [], Abilities = [], Talents = [], Constants = new(), Roulettes = new RouletteDescriptions { Roulettes = [] },
    };

    /// <summary>Where each graph's nodes were written, for the checks.</summary>
    public Dictionary<GraphDescription, List<PlacedStep>> Steps { get; } = [];

    public GraphDescription ReadGraph(SourceLine line, string name, Vocabulary vocabulary)
    {
        var steps = new List<PlacedStep>();
        var graph = GraphReader.Read(name, line, vocabulary, (type, member, word, place) => References.Battle(Names, member, word, place), steps);
        Steps[graph] = steps;
        return graph;
    }
}
