using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Nodes.Enemies.Animations;

namespace Kalvo.Engine.Outputs;

/// <summary>An enemy plays an animation.</summary>
public sealed class EnemyAnimationOutput : Output
{
    public UniqueId Target;
    public Animation Animation;
    public int Ticks;

    public override void Reset()
    {
        Target = default;
        Animation = default;
        Ticks = default;
    }
}

/// <summary>The elements an enemy suffers from at present.</summary>
public sealed class EnemyWeaknessStateOutput : Output
{
    public UniqueId Enemy;
    public Weakness Weakness;

    public override void Reset()
    {
        Enemy = default;
        Weakness = default;
    }
}

/// <summary>An enemy hides or shows itself.</summary>
public sealed class HideOutput : Output
{
    public UniqueId Target;
    public bool Hide;

    public override void Reset()
    {
        Target = default;
        Hide = default;
    }
}

/// <summary>An enemy begins or ends to ignore the players.</summary>
public sealed class IgnoreToPlayerOutput : Output
{
    public UniqueId Target;
    public bool Ignore;

    public override void Reset()
    {
        Target = default;
        Ignore = default;
    }
}

/// <summary>An enemy's jump begins or ends.</summary>
public sealed class JumpOutput : Output
{
    public UniqueId Target;
    public bool Jump;
    public int Ticks;

    public override void Reset()
    {
        Target = default;
        Jump = default;
        Ticks = default;
    }
}

/// <summary>A spear trap entered a state.</summary>
public sealed class SpearsOutput : Output
{
    public UniqueId SpearsId;
    public SpearsState State;
    public int TicksLeft;

    public override void Reset()
    {
        SpearsId = default;
        State = SpearsState.Disactive;
        TicksLeft = default;
    }
}
