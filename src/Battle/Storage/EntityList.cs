namespace Kalvo.Engine.ECS.Entities;

/// <summary>The list of entities that queries fill, borrowed from the world's pool.</summary>
public class EntityList : RawList<EntityId>
{
    /// <summary>The object that borrowed the list.</summary>
    public object? Context;

    public EntityList() { }

    public EntityList(int capacity) : base(capacity) { }

    public EntityList(IEnumerable<EntityId> collection) : base(collection) { }

    public override string ToString() => $"({nameof(EntityList)} Count:{Count})";
}
