namespace Kalvo.Engine.ECS.Entities;

/// <summary>The fixed capacities of the battle storage.</summary>
public static class Constants
{
    /// <summary>Slots of a new manager and of each of its tables.</summary>
    public const int StartEntitiesCapacity = 256;

    public const int DefaultEntityListPoolCapacity = 128;
    public const int EntityManagersCapacity = 128;

    /// <summary>How many singleton component types one world can hold.</summary>
    public const int SharedComponentsCapacity = 16;

    public const int SharedComponentsBufferCapacity = 16384;
}
