using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Weapons;

namespace ContentBuilder.Tests;

/// <summary>Every level of a game-data bundle as a room that the simulated hero can play.</summary>
sealed class GameRooms(BundleDescription bundle)
{
    public string[] Paths { get; } =
    [
        .. from mission in bundle.ChaptersDescriptions.Missions.Concat(bundle.ChaptersDescriptions.Tutorials)
           from step in mission.Steps
           from range in step.LevelsDescription ?? []
           from level in Enumerable.Range(range.Begin, range.End - range.Begin + 1)
           select $"{mission.ChapterId}/{mission.MissionId}/{step.Category}/{level}",
    ];

    /// <summary>A hero with a plain bow, sturdy enough for any of them.</summary>
    public Room Create(string path, int health = 2000)
    {
        var level = bundle.LevelPack.Read(path) ?? throw new ArgumentException($"There is no level {path}");
        var names = path.Split('/');
        var mission = bundle.ChaptersDescriptions.Missions.Concat(bundle.ChaptersDescriptions.Tutorials)
            .First(mission => mission.ChapterId.ToString() == names[0] && mission.MissionId.ToString() == names[1]);
        var step = mission.Steps.First(step => step.Category.ToString() == names[2]);
        EnemyModifierDescription[] modifiers = [step.GetModifier(PlayType.Default), mission.GetModifier(PlayType.Default)];
        var room = new Room
        {
            Data = bundle.KalvoDescriptions,
            Level = level,
            Seed = int.Parse(names[3]),
            LevelType = step.Category switch
            {
                ChapterStepCategory.Boss => LevelType.Boss,
                ChapterStepCategory.Angels => LevelType.Angles,
                ChapterStepCategory.Tutorial => LevelType.Tutorial,
                _ => LevelType.Stage,
            },
            Modifiers = new LevelModifiers
            {
                EnemyLevel = step.EnemyLevel,
                IncreaseEnemyDamagePercent = modifiers.Sum(modifier => modifier.IncreaseEnemyDamagePercent),
                IncreaseEnemyHpPercent = modifiers.Sum(modifier => modifier.IncreaseEnemyHpPercent),
                CoinsPercent = 1f,
                ExperiencePercent = 1f,
                DropHeartChance = step.DropHeartChance,
            },
        };
        room.Player.Weapon.Id = bundle.KalvoDescriptions.Weapons.First(weapon => weapon.Type == WeaponType.Bow).Id;
        (room.Player.X, room.Player.Y, room.Player.Health, room.Player.TotalHealth) = (level.Size.X / 2f, 0.5f, health, health);
        return room;
    }
}
