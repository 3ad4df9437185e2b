using Platform;

namespace Game.Core;

/// <summary>
/// Tells others what happens to the scene object that it sits on. A signal is made when it is first asked for, and ends after the object's
/// destruction was told.
/// </summary>
public sealed class SignalComponent : Component
{
    readonly Lifetime.Definition lifetime = Lifetime.Define(Lifetime.Eternal);
    Signal? onFrame, onLateFrame, onFixedStep, onWake, onEnable, onDisable, onStart, onDestroy;

    public ISignalSubsribe FrameSignal => onFrame ??= Called(signal => new FrameCaller(signal));
    public ISignalSubsribe LateFrameSignal => onLateFrame ??= Called(signal => new LateFrameCaller(signal));
    public ISignalSubsribe FixedStepSignal => onFixedStep ??= Called(signal => new FixedStepCaller(signal));
    public ISignalSubsribe WakeSignal => onWake ??= new(lifetime.Lifetime);
    public ISignalSubsribe StartSignal => onStart ??= new(lifetime.Lifetime);
    public ISignalSubsribe EnableSignal => onEnable ??= new(lifetime.Lifetime);
    public ISignalSubsribe DisableSignal => onDisable ??= new(lifetime.Lifetime);
    public ISignalSubsribe DestroySignal => onDestroy ??= new(lifetime.Lifetime);

    protected override void OnWake() => onWake?.Fire();
    protected override void OnStart() => onStart?.Fire();
    protected override void OnEnabled() => onEnable?.Fire();
    protected override void OnDisabled() => onDisable?.Fire();

    protected override void OnDestroyed()
    {
        onDestroy?.Fire();
        lifetime.Terminate();
    }

    /// <summary>A component that is called in every frame costs time, so each comes only with its signal.</summary>
    Signal Called(Func<Signal, Component> makeCaller)
    {
        var signal = new Signal(lifetime.Lifetime);
        Object.Add(makeCaller(signal));
        return signal;
    }

    sealed class FrameCaller(Signal signal) : Component, IUpdate
    {
        public void Update() => signal.Fire();
    }

    sealed class LateFrameCaller(Signal signal) : Component, ILateUpdate
    {
        public void LateUpdate() => signal.Fire();
    }

    sealed class FixedStepCaller(Signal signal) : Component, IFixedStep
    {
        public void FixedStep() => signal.Fire();
    }
}
