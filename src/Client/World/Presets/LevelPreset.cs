using System.Diagnostics.CodeAnalysis;
using Game.Worlds.Components;
using Game.Worlds.Components.Enemies;
using Game.Worlds.ViewTemplates;
using Platform;
using Platform.Rooms;

namespace Game.Presets;

/// <summary>How the levels of a chapter look. What it lacks is looked for in its parent; of two entries with one key the later counts.</summary>
public sealed class LevelPreset
{
    public LevelPreset? Parent { get; init; }
    public SceneObjectResourceReference EnvironmentResource { get; init; } = new();
    public Colour LevelNumberTextColor { get; init; } = Colour.White;

    /// <summary>Enemies that look different here from how they do elsewhere.</summary>
    public Enemy[] Enemies { get; init; } = [];

    public Obstacle[] Obstacles { get; init; } = [];

    /// <summary>Keeps the painted path away from what hurts on the ground.</summary>
    public LevelObstacleReference ShunnedCell { get; } = EnvironmentTemplates.Obstacle(CellKind.Shunned);

    /// <param name="style">The name of a place, as its text in the <c>chapters</c> folder of a bundle gives it.</param>
    public static LevelPreset Standard(string style) => new()
    {
        EnvironmentResource = EnvironmentTemplates.Environment(style),
        Obstacles = [new(1, EnvironmentTemplates.Obstacle(CellKind.Water)), new(2, EnvironmentTemplates.Obstacle(CellKind.Wall))],
    };

    /// <summary>One of the obstacle's variants, by chance.</summary>
    public bool TryGetObstacleById(int id, out LevelObstacleComponent? template)
    {
        template = null;
        if (Array.FindLast(Obstacles, obstacle => obstacle.Id == id) is not { Prefabs: [_, ..] variants })
            return Parent?.TryGetObstacleById(id, out template) == true;

        template = variants[Random.Shared.Next(variants.Length)].Asset;
        return true;
    }

    public bool TryGetEnemyById(string view, [NotNullWhen(true)] out LevelEnemyComponent? template) => (template = FindEnemy(view)?.Prefab.Asset) != null;

    public bool HasEnemyByIds(string view) => FindEnemy(view) != null;

    Enemy? FindEnemy(string view) => Array.FindLast(Enemies, enemy => enemy.View == view) ?? Parent?.FindEnemy(view);

    public sealed record Enemy(string View, LevelEnemyReference Prefab);

    public sealed record Obstacle(int Id, params LevelObstacleReference[] Prefabs);
}
