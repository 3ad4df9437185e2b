using Kalvo.Engine.Descriptions.Levels;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>The values from which an enemy, a trap or a character is made.</summary>
public struct AddEnemyConfig
{
    public int Id;

    /// <summary>The level that gives the health. Everything else follows <c>LevelModifiers.EnemyLevel</c>.</summary>
    public int Level;
    public float X;
    public float Y;
    public MoveRangeDescription? MoveRange;
    public object? ParamObject;
    public int ObjectId;
}
