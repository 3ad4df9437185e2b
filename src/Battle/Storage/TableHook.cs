using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>
/// Told by a table before and after every change, so that a component can own something outside the table.
/// What <see cref="BeforeSet"/> and <see cref="Replace"/> write into the new component is what gets stored.
/// </summary>
public abstract class TableHook<TComponent> where TComponent : struct, IComponent
{
    /// <summary>The entity no longer has the component, its value is still in the table.</summary>
    public virtual void BeforeDelete(ref EntityId id, ref TComponent component) { }

    public virtual void AfterDelete(ref EntityId entity) { }

    public virtual void Replace(ref EntityId id, ref TComponent lastComponent, ref TComponent newComponent) { }

    public virtual void AfterReplace(ref EntityId entity, TComponent component) { }

    /// <summary>The table already counts the component but doesn't show it yet.</summary>
    public virtual void BeforeSet(ref EntityId id, ref TComponent component) { }

    /// <summary>The table is complete and may be changed again.</summary>
    public virtual void AfterSet(ref EntityId entity, ref TComponent component) { }
}
