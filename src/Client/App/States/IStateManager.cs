namespace Game.Controllers.States;

/// <summary>Holds what the application is doing and tells when that changes.</summary>
public interface IStateManager
{
    /// <summary>The state before the last switch.</summary>
    State Prev { get; }

    /// <summary>None until the first switch.</summary>
    State? State { get; }

    /// <summary>
    /// Switches the state. One that the application is in already, or that lies inside the present one, is ignored unless
    /// <paramref name="overrideSameState"/> is set. With the loading screen the switch happens when that is fully shown.
    /// </summary>
    void SetState(State state, bool overrideSameState = false, bool usePreloader = false);

    /// <summary>Runs the action whenever the application leaves the state and all that lies inside it.</summary>
    void SubscribeOnExit(Lifetime lifetime, State exitState, Action action);

    /// <summary>Runs the action whenever the application comes into the state, or into one inside it, from elsewhere.</summary>
    void SubscribeOnEnter(Lifetime lifetime, State enterState, Action action);

    void SubscribeOnChanged(Lifetime lifetime, Action<State> listener);
}
