using Platform;

namespace Game;

/// <summary>
/// Turns the callbacks of frames and of the application into signals, for those that are no components. The signals last as long
/// as the lifetime given to <see cref="Init"/>; before it, callbacks reach nobody.
/// </summary>
public sealed class Events : Component, IUpdate, ILateUpdate, IFixedStep
{
    public Signal OnUpdate { get; private set; } = null!;
    public Signal OnLateUpdate { get; private set; } = null!;
    public Signal OnFixedUpdate { get; private set; } = null!;
    public Signal OnQuit { get; private set; } = null!;

    /// <summary>True when the window gains the focus.</summary>
    public Signal<bool> OnFocus { get; private set; } = null!;

    /// <summary>True when the application goes to the background.</summary>
    public Signal<bool> OnPause { get; private set; } = null!;

    /// <summary>The back key went down, and the interface takes input.</summary>
    public Signal OnBackPress { get; private set; } = null!;

    public Events Init(Lifetime lifetime)
    {
        OnUpdate = new(lifetime);
        OnLateUpdate = new(lifetime);
        OnFixedUpdate = new(lifetime);
        OnQuit = new(lifetime);
        OnFocus = new(lifetime);
        OnPause = new(lifetime);
        OnBackPress = new(lifetime);
        return this;
    }

    public void Update()
    {
        OnUpdate?.Fire();
        if (Keys.WentDown(Key.Escape) && Interface.Enabled)
            OnBackPress?.Fire();
    }

    public void LateUpdate() => OnLateUpdate?.Fire();
    public void FixedStep() => OnFixedUpdate?.Fire();

    protected override void OnWake()
    {
        FrameLoop.Focused += Focused;
        FrameLoop.Paused += Paused;
        FrameLoop.Quitting += Quitting;
    }

    protected override void OnDestroyed()
    {
        FrameLoop.Focused -= Focused;
        FrameLoop.Paused -= Paused;
        FrameLoop.Quitting -= Quitting;
    }

    void Focused(bool focused) => OnFocus?.Fire(focused);
    void Paused(bool paused) => OnPause?.Fire(paused);
    void Quitting() => OnQuit?.Fire();
}
