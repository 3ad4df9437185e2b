namespace Game.Worlds.Components;

/// <summary>A cell of wall or water. The room draws it, so that cells which meet grow together.</summary>
public sealed class LevelObstacleComponent : LevelActorComponent;
