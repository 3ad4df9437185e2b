using Game.Descriptions;
using Newtonsoft.Json;

namespace Game;

/// <summary>
/// Where a play session stands and where it may resume. Two sessions are equal only when they are one object, so a change is stored by
/// setting a changed <see cref="Clone"/>.
/// </summary>
public sealed class GameSession
{
    /// <summary>What is read while nothing is stored.</summary>
    public static readonly GameSession Default = new() { CurrentMissionLevel = MissionLevel.Default };

    /// <summary>The level that is being played, or about to be.</summary>
    public MissionLevel CurrentMissionLevel;

    /// <summary>The last level whose result was taken, without its encounter.</summary>
    public MissionLevel RestoreMissionLevel;

    public bool BossWasKilled;

    /// <summary>The level to play again when an interrupted one is restored; -1 is none.</summary>
    public int NextLevelId = -1;

    [JsonIgnore] public bool IsRestoring;

    /// <summary>The level that is being restored counts as completed.</summary>
    [JsonIgnore] public bool IsRestoredLevelCompleted;

    public GameSession Clone() => (GameSession)MemberwiseClone();

    public override string ToString() =>
        $"CurrentMissionLevel: {CurrentMissionLevel},\nRestoreMissionLevel: {RestoreMissionLevel}, NextLevelId: {NextLevelId}, IsRestoring: {IsRestoring}";
}
