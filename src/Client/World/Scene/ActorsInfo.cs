using System.Diagnostics.CodeAnalysis;
using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <param name="Id">Of the description of an enemy or pet.</param>
/// <param name="Index">Of a player.</param>
public sealed record ActorInfo(UniqueId UniqueId, ActorType Type, int Id = 0, int Level = 0, PlayerIndex Index = default);

/// <summary>Remembers the heroes, enemies and pets of a world, also the dead ones: a shot may land long after its shooter's death.</summary>
public sealed class ActorsInfo
{
    readonly Dictionary<UniqueId, ActorInfo> map = [];

    public ActorInfo this[UniqueId id] => map[id];

    public void Add(PlayerActor player) => map.Add(player.UniqueId, new(player.UniqueId, ActorType.Player, Index: player.PlayerIndex));

    public void Add(EnemyActor enemy) =>
        map.Add(enemy.UniqueId, new(enemy.UniqueId, enemy is PetActor ? ActorType.Pet : ActorType.Enemy, enemy.Id, enemy.Level));

    public bool Contains(UniqueId id) => map.ContainsKey(id);

    public bool TryGet(UniqueId id, [NotNullWhen(true)] out ActorInfo? info) => map.TryGetValue(id, out info);

    public List<ActorInfo> GetEnemies() => [.. map.Values.Where(info => info.Type == ActorType.Enemy)];
}
