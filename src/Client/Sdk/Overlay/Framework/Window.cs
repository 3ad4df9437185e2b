using Platform;

namespace PellucorSDK;

public interface IWindow
{
    void Open();
    void Close();

    /// <summary>Closes without an animation.</summary>
    void ForceClose();

    IPromise GetOpenAnimationPromise();

    /// <summary>Resolved when the window has gone after its latest opening.</summary>
    IPromise GetDisablePromise();
}

/// <summary>A window of the overlay. It is made once and opened any number of times; it shows and reports, and its state decides.</summary>
public class Window : Component, IWindow
{
    Promise openAnimationPromise = new(), disablePromise = new();

    public bool IsOpen { get; private set; }

    /// <summary>Fires after each opening.</summary>
    public UiEvent Opened { get; } = new();

    WindowAnimatorController? AnimatorController => Object.Get<WindowAnimatorController>();

    /// <summary>A window that is still closing stays; one on a canvas that has gone is closed again at once.</summary>
    public virtual void Open()
    {
        if (IsOpen)
            return;

        IsOpen = true;
        openAnimationPromise = new();
        disablePromise = new();
        Object.Active = true;
        if (!Object.ActiveInScene)
        {
            ForceClose();
            return;
        }

        if (AnimatorController is { } animator)
            animator.PlayOpenAnimation(openAnimationPromise.Resolve);
        else
            openAnimationPromise.Resolve();
        Opened.Raise();
    }

    public void Close()
    {
        if (!IsOpen)
            return;

        IsOpen = false;
        if (AnimatorController is { ActiveAndEnabled: true } animator)
            animator.PlayCloseAnimation(Disable);
        else
            Disable();
    }

    public void ForceClose()
    {
        IsOpen = false;
        AnimatorController?.StopAnimation();
        Disable();
    }

    public IPromise GetOpenAnimationPromise() => openAnimationPromise;
    public IPromise GetDisablePromise() => disablePromise;

    /// <summary>Adds the window's texts, buttons and other parts to its root.</summary>
    protected internal virtual void Build(UiRect root) { }

    /// <summary>A window goes with its canvas, and does not come back with it.</summary>
    protected override void OnDisabled()
    {
        if (Object.Active)
            ForceClose();
    }

    void Disable()
    {
        if (IsOpen)
            return;

        Object.Active = false;
        disablePromise.Resolve();
    }
}
