using System.Text;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Utils;
using Newtonsoft.Json;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>The parameters that a level may give to a placed trap, as text and as a record. Which record is fixed by the kind of trap.</summary>
public static class EnemyParamsHelper
{
    static readonly Dictionary<EnemyType, Type> types = new()
    {
        [EnemyType.Saw] = typeof(MoveRangeDescription),
        [EnemyType.Spears] = typeof(SpearsDescription),
        [EnemyType.ShootingWall] = typeof(ShootingWallDescription),
    };

    static readonly JsonSerializerSettings writing = new()
    {
        NullValueHandling = NullValueHandling.Ignore,
        DefaultValueHandling = DefaultValueHandling.Ignore,
    };

    /// <summary>The record of a trap, all zero without a text; nothing for enemies that take no parameters.</summary>
    public static object? ParseParams(string? parameters, EnemyType enemyType)
    {
        if (!types.TryGetValue(enemyType, out var type))
            return null;
        return string.IsNullOrEmpty(parameters) ? Activator.CreateInstance(type) : Deserialize(type, parameters);
    }

    public static Type GetType(EnemyType enemyType) => types[enemyType];

    public static object? Deserialize(Type type, string json) => Parser.Deserialize(type, Encoding.UTF8.GetBytes(json));

    public static string Serialize(object parameters) => JsonConvert.SerializeObject(parameters, writing);

    public static string ToParams(object parameters) => Serialize(parameters);
}
