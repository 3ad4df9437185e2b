using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Players.SwordAbilities;

// Each element has a table of its own, and so a type of its own.

public struct FireSwordComponent : IOrbitComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : SwordHook<FireSwordComponent>(state);
}

public struct FreezeSwordComponent : IOrbitComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : SwordHook<FreezeSwordComponent>(state);
}

public struct PoisonSwordComponent : IOrbitComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : SwordHook<PoisonSwordComponent>(state);
}

public struct LightningSwordComponent : IOrbitComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : SwordHook<LightningSwordComponent>(state);
}
