using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Roulette;

namespace ContentBuilder.Battle;

/// <summary>The battle's data, as the files in content/battle fill it.</summary>
sealed class BattleContent(Names names, Places places)
{
    readonly Dictionary<GraphDescription, Behaviour> behaviours = [];

    public Names Names => names;
    public Places Places => places;
    public RecordReader Records { get; } = new((_, member, word, place) => BattleReferences.Find(names, member, word, place), places);
    public RarityTable Rarities { get; set; } = null!;

    public KalvoDescriptions Battle { get; } = new()
    {
        Enemies = [], Weapons = [], Armors = [], Totems = [], Pets = [], Buddies = [], Abilities = [],
        Constants = new ConstantDescription(), Roulettes = new RouletteDescriptions { Roulettes = [] },
    };

    public IEnumerable<Block> Blocks => [.. new RuleBlocks(this).Blocks, .. new ItemBlocks(this).Blocks, .. new BeingBlocks(this).Blocks];

    public EnemyDescription Enemy(string name, Place place) => Enemy(names.Find("enemy", name, place));

    public EnemyDescription Enemy(int id) => Battle.Enemies.First(enemy => enemy.Id == id);

    /// <summary>Hazards and characters are found by their type: there is one of each.</summary>
    public EnemyDescription Enemy(EnemyType type, Place place) =>
        Array.Find(Battle.Enemies, enemy => enemy.Type == type) ?? throw new ContentException(place, $"nobody has the Type {type}; add such an enemy");

    public GraphDescription ReadGraph(string name, SourceLine line, Vocabulary vocabulary, params IEnumerable<SourceLine> ownSteps)
    {
        var behaviour = GraphReader.Read(line, vocabulary, names, ownSteps);
        var graph = behaviour.Describe(name);
        behaviours[graph] = behaviour;
        return graph;
    }

    /// <summary>A graph as it was written, with the lines of its steps.</summary>
    public Behaviour BehaviourOf(GraphDescription graph) => behaviours[graph];
}
