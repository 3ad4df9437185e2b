using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Players.CircleAbilities;

// Each element has a table of its own, and so a type of its own.

public struct FireCirclesComponent : IBallsComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public float Distance { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : CirclesHook<FireCirclesComponent>(state);
}

public struct FreezeCirclesComponent : IBallsComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public float Distance { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : CirclesHook<FreezeCirclesComponent>(state);
}

public struct PoisonCirclesComponent : IBallsComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public float Distance { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : CirclesHook<PoisonCirclesComponent>(state);
}

public struct LightningCirclesComponent : IBallsComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public float Distance { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : CirclesHook<LightningCirclesComponent>(state);
}
