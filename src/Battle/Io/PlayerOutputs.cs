using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Outputs;

/// <summary>What orbits a player because of one ability: how many, and how. A count of 0 means that the ability is gone.</summary>
public abstract class CircleAbilityBaseOutput : Output
{
    public UniqueId Player;
    public PlayerPassiveAbility Ability;

    /// <summary>In degrees.</summary>
    public float Angle;
    public float Distance;
    public float Radius;
    public int Count;

    public override void Reset()
    {
        Player = default;
        Ability = default;
        Angle = default;
        Distance = default;
        Radius = default;
        Count = default;
    }

    public override string ToString() =>
        $"Player: {Player}, Ability: {Ability}, Angle: {Angle}, Distance: {Distance}, Radius: {Radius}, Count: {Count}";
}

/// <summary>A player's coins, all of them.</summary>
public sealed class PlayerCoinsOutput : Output
{
    public UniqueId Player;
    public int Coins;

    public override void Reset()
    {
        Player = default;
        Coins = default;
    }
}

/// <summary>A player's experience, all of it.</summary>
public sealed class PlayerExperienceOutput : Output
{
    public UniqueId Player;
    public int Experience;

    public override void Reset()
    {
        Player = default;
        Experience = default;
    }
}

/// <summary>A player now holds an ability so many times; 0 when it is gone.</summary>
public sealed class PlayerPassiveAbilityChangedOutput : Output
{
    public PlayerPassiveAbility Ability;
    public int Count;
    public PlayerIndex PlayerIndex;

    public override void Reset()
    {
        Ability = default;
        Count = default;
        PlayerIndex = default;
    }
}

/// <summary>The balls of a player's shield.</summary>
public sealed class PlayerShieldAbilityOutput : CircleAbilityBaseOutput;

/// <summary>A player's swords of one element. They have no distance.</summary>
public sealed class PlayerSwordAbilityOutputChanged : CircleAbilityBaseOutput;

/// <summary>A player's circling balls of one element.</summary>
public sealed class PlayerCircleAbilityOutputChanged : CircleAbilityBaseOutput;

/// <summary>A player's immortality began, goes on, or ended.</summary>
public sealed class ImmortalStarOutput : Output
{
    public UniqueId Target;
    public bool IsImmortal;
    public float RemainingSeconds;

    public override void Reset()
    {
        Target = default;
        IsImmortal = default;
        RemainingSeconds = default;
    }
}

/// <summary>A player was revived, as a new entity.</summary>
public sealed class PlayerReviveOutput : Output
{
    public UniqueId Target;
    public PlayerDescription? Description;
    public Point2F Position;

    public override void Reset()
    {
        Target = default;
        Description = default;
        Position = default;
    }
}
