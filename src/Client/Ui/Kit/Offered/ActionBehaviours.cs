using Platform;

namespace Game.UI;

/// <summary>Offered to templates: something that is wired to a button or to an event of a clip.</summary>
public abstract class ActionBehaviour : Component
{
    public abstract void Execute();
}

/// <summary>Offered to templates: shows or hides an object when it is run.</summary>
public sealed class ActionSetActiveBehaviour : ActionBehaviour
{
    public SceneObject? Target { get; init; }
    public bool Value { get; init; }

    public override void Execute() => Target.Live()?.Active = Value;
}

/// <summary>Offered to templates: shows or hides several objects when it is run.</summary>
public sealed class ActionSetMultiActiveBehaviour : ActionBehaviour
{
    public SceneObject?[] Targets { get; init; } = [];
    public bool Value { get; init; }

    public override void Execute() => Targets.SetActive(Value);
}

/// <summary>Offered to templates: enables or disables a component when it is run.</summary>
public sealed class ActionEnableBehaviour : ActionBehaviour
{
    public Component? Behaviour { get; init; }
    public bool Value { get; init; }

    public override void Execute() => Behaviour.Live()?.Enabled = Value;
}

/// <summary>Offered to templates: enables or disables several components when it is run.</summary>
public sealed class ActionSetMultiEnableBehaviour : ActionBehaviour
{
    public Component?[] Targets { get; init; } = [];
    public bool Value { get; init; }

    public override void Execute()
    {
        foreach (var target in Targets)
            target.Live()?.Enabled = Value;
    }
}

/// <summary>Offered to templates: actions that run together, in the order in which they were added.</summary>
public sealed class ActionBehaviourEvent
{
    readonly List<ActionBehaviour> actions = [];

    public IReadOnlyList<ActionBehaviour> Actions => actions;

    public void Add(ActionBehaviour action) => actions.Add(action);

    /// <summary>Removes its first occurrence.</summary>
    public bool Remove(ActionBehaviour action) => actions.Remove(action);

    public void Fire()
    {
        foreach (var action in actions.ToArray())
            action.Execute();
    }
}
