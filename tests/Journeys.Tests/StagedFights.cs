using System.Numerics;
using Game.Descriptions;
using Game.Worlds;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Inputs;
using Simulation;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Journeys.Tests;

/// <summary>For journeys that need a fight of their own making: it is shown as a replay, through the real views, with the hero standing still.</summary>
public abstract class StagedFights : Journey
{
    protected GDDescriptions Descriptions => Player.Service<GDDescriptions>();
    protected List<GameLevel> Levels => [.. GameLevel.AllIn(Descriptions.Chapters)];
    protected Actors Actors => Player.InWorld<WorldViewController>().Actors;

    protected EnemyDescription Enemy(string view) => Descriptions.Enemies.First(enemy => enemy.View == view);

    /// <summary>A bare room with these enemies four and a half cells before the hero, who stands many hits.</summary>
    /// <param name="place">Where the first of them stands instead.</param>
    /// <param name="recorded">What else the replay does.</param>
    protected IWorldHandler Stage(
        EnemyDescription[] enemies, Action<PlayerDescription>? equip = null, PlayerPassiveAbility[]? abilities = null,
        bool enemiesDie = false, Vector2? place = null,
        params Input[] recorded)
    {
        // The hundreds of a monster's id are its chapter.
        var chapter = enemies[0].NpcType == NpcType.Boss ? ChapterId.Chapter1 : (ChapterId)(enemies[0].Id / 100);
        var category = enemies[0].NpcType == NpcType.Boss ? ChapterStepCategory.Boss : ChapterStepCategory.Stage2;
        var level = Levels.First(level => level.Mission.ChapterId == chapter && level.Step.Category == category);
        var hero = new PlayerDescription
        {
            Health = 5000,
            TotalHealth = 5000,
            Weapon = new() { Id = Descriptions.Weapons[1].Id },
            Armors = [new() { Id = Descriptions.Armors[0].Id }],
        };
        equip?.Invoke(hero);

        var fight = level.Configure(Player.Service<BundleDescription>(), Descriptions.DescriptionsProvider, hero, seed: 1);
        hero.Y = 3.5f;
        fight.LevelDescription = new LevelDescription
        {
            Size = new() { X = 11, Y = 15 },
            Enemies = [.. enemies.Select((enemy, i) => new LevelEnemyDescription { ObjectId = i + 1, Id = enemy.Id, X = 6.5f - i * 1.8f, Y = 8 })],
            Obstacles = [],
        };
        if (place is { } corner)
            (fight.LevelDescription.Enemies[0].X, fight.LevelDescription.Enemies[0].Y) = (corner.X, corner.Y);

        List<Input> inputs = [.. (abilities ?? []).Select((ability, i) => new AddPassiveAbilityInput { Ability = ability, Tick = 3 + i }), .. recorded];
        if (!enemiesDie)
            inputs.Insert(0, new DebugActionInput { Action = DebugAction.ImmortalEnemy, Tick = 2 });
        return Player.LoadLevel(level, new EngineSnapshot(fight, [.. inputs], 1));
    }

    /// <summary>Pictures at even steps, numbered.</summary>
    protected void Strip(string name, int pictures, double seconds)
    {
        for (var i = 0; i < pictures; i++)
            Player.Picture($"{name}-{i:00}", after: seconds / pictures);
    }
}
