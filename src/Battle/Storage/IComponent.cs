namespace Kalvo.Engine.ECS.Components;

/// <summary>
/// Marks a piece of battle data that belongs to one entity: a small value record, copied by value.
/// All fields zero, null or false is what a table holds where an entity has no such component.
/// </summary>
public interface IComponent;

/// <summary>Marks what is only yet to be told to the views: no part of the battle's state, which is the same without any views.</summary>
public interface IReportMark : IComponent;
