using Kalvo.Engine.Descriptions.Levels;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>The values from which an enemy, a trap or a character is made.</summary>
public struct AddEnemyConfig
{
    public int Id;

    /// <summary>Gives the health. Everything else follows the enemy level of the whole level.</summary>
    public int Level;
    public float X;
    public float Y;
    public MoveRangeDescription? MoveRange;
    public object? ParamObject;
    public int ObjectId;
}
