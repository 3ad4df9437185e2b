namespace Game.Worlds;

/// <summary>What a view needs to move on.</summary>
/// <param name="DeltaTime">Seconds to advance: whole sixtieths.</param>
/// <param name="PassedTime">Seconds since the last tick.</param>
/// <param name="Tick">The last tick.</param>
public readonly record struct WorldTime(float DeltaTime, float PassedTime, int Tick);
