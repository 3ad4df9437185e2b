using Platform;

namespace Game.Core;

/// <summary>Tells others what happens to the scene object that it sits on. The signals end after the object's destruction was told.</summary>
public sealed class SignalComponent : Component, IUpdate, ILateUpdate, IFixedStep
{
    readonly Lifetime.Definition lifetime = Lifetime.Define(Lifetime.Eternal);
    readonly Signal onFrame, onLateFrame, onFixedStep, onWake, onEnable, onDisable, onStart, onDestroy;

    public SignalComponent()
    {
        onFrame = new(lifetime.Lifetime);
        onLateFrame = new(lifetime.Lifetime);
        onFixedStep = new(lifetime.Lifetime);
        onWake = new(lifetime.Lifetime);
        onEnable = new(lifetime.Lifetime);
        onDisable = new(lifetime.Lifetime);
        onStart = new(lifetime.Lifetime);
        onDestroy = new(lifetime.Lifetime);
    }

    public ISignalSubsribe FrameSignal => onFrame;
    public ISignalSubsribe LateFrameSignal => onLateFrame;
    public ISignalSubsribe FixedStepSignal => onFixedStep;
    public ISignalSubsribe WakeSignal => onWake;
    public ISignalSubsribe StartSignal => onStart;
    public ISignalSubsribe EnableSignal => onEnable;
    public ISignalSubsribe DisableSignal => onDisable;
    public ISignalSubsribe DestroySignal => onDestroy;

    public void Update() => onFrame.Fire();
    public void LateUpdate() => onLateFrame.Fire();
    public void FixedStep() => onFixedStep.Fire();
    protected override void OnWake() => onWake.Fire();
    protected override void OnStart() => onStart.Fire();
    protected override void OnEnabled() => onEnable.Fire();
    protected override void OnDisabled() => onDisable.Fire();

    protected override void OnDestroyed()
    {
        onDestroy.Fire();
        lifetime.Terminate();
    }
}
