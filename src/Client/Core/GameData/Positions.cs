using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Newtonsoft.Json;
using Settings.Game.Entity;
using Shared.Types.Dtos;

// A file of small values that name places in the campaign; the meta game passes them around and stores some of them.
namespace Game.Descriptions;

/// <summary>A chapter; tutorials have chapters of their own.</summary>
public struct Chapter : IEquatable<Chapter>, IComparable<Chapter>
{
    public ChapterId Id;
    public ChapterType Type;

    public static Chapter From(ChapterId id, ChapterType type) => new() { Id = id, Type = type };
    public static implicit operator ChapterId(Chapter chapter) => chapter.Id;

    public readonly int ToInt() => (int)Id;
    public readonly bool Equals(Chapter other) => Id == other.Id && Type == other.Type;
    public override readonly bool Equals(object? other) => other is Chapter chapter && Equals(chapter);
    public override readonly int GetHashCode() => (int)Id | ((int)Type << 16);
    public readonly int CompareTo(Chapter other) => Id.CompareTo(other.Id);
    public override readonly string ToString() => $"(Chapter: {Id})";
}

public struct Mission : IEquatable<Mission>, IComparable<Mission>
{
    public MissionId Id;

    public static Mission From(MissionId id) => new() { Id = id };

    public readonly int ToInt() => (int)Id;
    public readonly bool Equals(Mission other) => Id == other.Id;
    public override readonly bool Equals(object? other) => other is Mission mission && Equals(mission);
    public override readonly int GetHashCode() => (int)Id;
    public readonly int CompareTo(Mission other) => Id.CompareTo(other.Id);
    public override readonly string ToString() => $"(Mission:{Id})";
}

/// <summary>One mission of the campaign or of a tutorial.</summary>
public struct ChapterMission(ChapterId chapter, ChapterType type, MissionId mission) : IEquatable<ChapterMission>
{
    public Chapter Chapter = Chapter.From(chapter, type);
    public Mission Mission = Mission.From(mission);

    public static bool operator ==(ChapterMission left, ChapterMission right) => left.Equals(right);
    public static bool operator !=(ChapterMission left, ChapterMission right) => !left.Equals(right);

    /// <summary>The chapter's type gets lost.</summary>
    public readonly ChapterMissionKey ToKey() => new() { ChapterId = Chapter.ToInt(), MissionId = Mission.ToInt() };

    public readonly bool Equals(ChapterMission other) => Chapter.Equals(other.Chapter) && Mission.Equals(other.Mission);
    public override readonly bool Equals(object? other) => other is ChapterMission mission && Equals(mission);
    public override readonly int GetHashCode() => unchecked(Mission.GetHashCode() ^ (Chapter.GetHashCode() * 397));
    public override readonly string ToString() => $"Chapter: {Chapter}, Mission: {Mission}";
}

/// <summary>A mission of the campaign as two numbers, or as one.</summary>
public struct ChapterMissionKey : IEquatable<ChapterMissionKey>
{
    public int ChapterId;
    public int MissionId;

    public static long ToLong(ChapterMissionKey key) => ((long)key.ChapterId << 32) | (long)key.MissionId;
    public static ChapterMissionKey FromLong(long value) => new() { ChapterId = (int)(value >> 32), MissionId = (int)value };

    public readonly ChapterMission To() => new((ChapterId)ChapterId, ChapterType.Default, (MissionId)MissionId);
    public readonly bool Equals(ChapterMissionKey other) => ChapterId == other.ChapterId && MissionId == other.MissionId;
    public override readonly bool Equals(object? other) => other is ChapterMissionKey key && Equals(key);
    public override readonly int GetHashCode() => unchecked(MissionId ^ (ChapterId * 397));
}

/// <summary>How far a play session has come in its mission.</summary>
public struct ChapterStep
{
    public int Index;
    public int LevelsCompleted;

    public override readonly string ToString() => $"(ChapterStep:[Current:{Index}, LevelsCompleted:{LevelsCompleted}])";
}

public struct Level : IEquatable<Level>, IComparable<Level>
{
    public int Id;

    public static implicit operator Level(int id) => new() { Id = id };

    public readonly bool Equals(Level other) => Id == other.Id;
    public override readonly bool Equals(object? other) => other is Level level && Equals(level);
    public override readonly int GetHashCode() => Id;
    public readonly int CompareTo(Level other) => Id.CompareTo(other.Id);
}

/// <summary>The level that is being played, and whom the hero meets there.</summary>
public struct MissionLevel
{
    public static readonly MissionLevel Default =
        new() { Chapter = Chapter.From(ChapterId.Chapter1, ChapterType.Default), Mission = Mission.From(MissionId.Mission1) };
    public static readonly MissionLevel Empty;

    public Chapter Chapter;
    public Mission Mission;
    public ChapterStep Step;
    public int LevelId;
    public EnemyType NpcType;
    public bool NpcInteracted;

    public readonly ChapterMission ChapterMission => new(Chapter.Id, Chapter.Type, Mission.Id);

    /// <summary>Whether the room has a character whom the hero has not met yet.</summary>
    [JsonIgnore] public readonly bool NpcIsActive => NpcType != 0 && !NpcInteracted;

    public void ResetNpc() => (NpcType, NpcInteracted) = (0, false);

    public override readonly string ToString() => $"{Chapter}, {Mission}, {Step}, LevelId:{LevelId}";
}

public static class MissionIdEx
{
    public static int ToInt(this MissionId id) => (int)id;
    public static MissionId ToMissionId(this int id) => (MissionId)id;
}

public static class ChapterExtensions
{
    public static ChapterMission ToChapterMission(this MissionDescription mission) => new(mission.ChapterId, ChapterType.Default, mission.MissionId);
    public static ChapterMission ToChapterMission(this CampaignRewardDto reward) =>
        new((ChapterId)reward.Chapter, ChapterType.Default, (MissionId)reward.Mission);

    public static bool Is(this ChapterMission mission, CampaignMissionDescriptor descriptor) =>
        mission.Chapter.ToInt() == descriptor.Chapter && mission.Mission.ToInt() == descriptor.Mission;
}
