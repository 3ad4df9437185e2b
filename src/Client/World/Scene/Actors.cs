using System.Diagnostics.CodeAnalysis;
using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <summary>The actor of each entity that is shown.</summary>
public sealed class Actors
{
    readonly World world;
    readonly Dictionary<UniqueId, Actor> map = [];
    readonly Dictionary<PlayerIndex, PlayerActor> players = [];

    public Actors(Lifetime lifetime, World world)
    {
        this.world = world;
        lifetime.AddAction(() =>
        {
            foreach (var actor in map.Values)
                actor.Dispose();
            map.Clear();
        });
    }

    /// <summary>The local hero. A dead one stays here until she is revived, as a new actor.</summary>
    public PlayerActor? Player => players.GetValueOrDefault(world.PlayerIndex);

    public Dictionary<UniqueId, Actor>.ValueCollection Collection => map.Values;

    /// <summary>The actor of an entity that is shown; it must be there.</summary>
    public Actor this[UniqueId id] => map[id];

    public void Add(UniqueId id, Actor actor)
    {
        map.Add(id, actor);
        if (actor is PlayerActor player)
            players[player.PlayerIndex] = player;
    }

    public bool TryGet(UniqueId id, [NotNullWhen(true)] out Actor? actor) => map.TryGetValue(id, out actor);

    public bool Contains(UniqueId id) => map.ContainsKey(id);

    public void Remove(UniqueId id) => map.Remove(id);
}
