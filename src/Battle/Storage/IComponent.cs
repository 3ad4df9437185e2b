namespace Kalvo.Engine.ECS.Components;

/// <summary>
/// Marks a piece of battle data that belongs to one entity: a small value record, copied by value.
/// All fields zero, null or false is what a table holds where an entity has no such component.
/// </summary>
public interface IComponent;

/// <summary>Marks a component that only notes what to tell the views. It is no part of the battle's state, which is the same without views.</summary>
public interface IReportMark : IComponent;
