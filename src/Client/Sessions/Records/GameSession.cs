using Game.Descriptions;
using Newtonsoft.Json;

namespace Game;

/// <summary>
/// Where a play session stands and where it may resume. There is one, in <see cref="GameSessionModel"/>, which stores every change. Two are
/// equal only when they are one object.
/// </summary>
public sealed class GameSession
{
    /// <summary>The record that is read while nothing is stored.</summary>
    public static readonly GameSession Default = new() { CurrentMissionLevel = MissionLevel.Default };

    /// <summary>The level that is being played, or about to be.</summary>
    public MissionLevel CurrentMissionLevel;

    /// <summary>The last level whose result was taken, without its encounter.</summary>
    public MissionLevel RestoreMissionLevel;

    /// <summary>The boss is beaten, or everybody in a last room without one: the mission is won, however the player leaves it.</summary>
    public bool BossWasKilled;

    /// <summary>What the last room had counted at the victory. Its world adds this to the session, unless the program ends before.</summary>
    public BattleStatistics LastRoomStatistics;

    /// <summary>The level to play again when an interrupted one is restored; -1 is none.</summary>
    public int NextLevelId = -1;

    [JsonIgnore] public bool IsRestoring;

    /// <summary>The level that is being restored counts as completed.</summary>
    [JsonIgnore] public bool IsRestoredLevelCompleted;

    /// <summary>A resumed session will find the hero in the present level, with the room won.</summary>
    public void SaveRestorePoint()
    {
        CurrentMissionLevel.ResetNpc();
        RestoreMissionLevel = CurrentMissionLevel;
    }

    public void ClearNextLevelId() => NextLevelId = -1;

    public GameSession Clone() => (GameSession)MemberwiseClone();

    public override string ToString() =>
        $"CurrentMissionLevel: {CurrentMissionLevel},\nRestoreMissionLevel: {RestoreMissionLevel}, NextLevelId: {NextLevelId}, IsRestoring: {IsRestoring}";
}
