using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Players;

/// <summary>Something that turns about a hero: a blade, or a pair of balls. Its table's hook gives it its body.</summary>
public interface IOrbitComponent : IComponent
{
    /// <summary>In degrees.</summary>
    float Angle { get; set; }

    /// <summary>How far a blade reaches to both sides; the size of a ball.</summary>
    float Radius { get; set; }

    /// <summary>The copies beyond the first.</summary>
    int Additional { get; set; }

    PhysicBody Body { get; set; }
}

/// <summary>Two balls on opposite sides of the hero.</summary>
public interface IBallsComponent : IOrbitComponent
{
    /// <summary>How far from the hero they are.</summary>
    float Distance { get; set; }
}
