namespace Platform;

/// <summary>
/// What the frame loop stands on: it reads the input, draws and plays. This one does none of it, which is what tests need;
/// the program with the window derives from it.
/// </summary>
public partial class Host
{
    /// <summary>The window's size in pixels.</summary>
    public int Width { get; private set; }
    public int Height { get; private set; }

    public void Resize(int width, int height) => (Width, Height) = (width, height);

    /// <summary>Called when the loop starts, before any scene wakes.</summary>
    public virtual void Opened(Options options) { }

    /// <summary>Called when the loop has ended.</summary>
    public virtual void Closed() { }

    /// <summary>Called first in each frame, and alone while the window is minimised.</summary>
    public virtual void ReadInput() { }

    /// <summary>Last thing in a frame: the scene is settled and stays so until the next one.</summary>
    public virtual void Draw() { }

    /// <summary>Draws what one camera sees into its target at once.</summary>
    public virtual void Render(Camera camera) { }

    /// <summary>Gives unused memory back to the system. It takes a moment, so the game asks for it behind its loading screen.</summary>
    public virtual void FreeMemory() { }

    /// <summary>Holds <see cref="FrameLoop.Run"/> back until the next frame may begin.</summary>
    public virtual void WaitForNextFrame() => Thread.Sleep(15);

    public virtual string GraphicsVendor => "";
    public virtual string GraphicsName => "";

    /// <summary>Hands a web page or mail address to the system.</summary>
    public virtual void Open(Uri address) { }

    /// <summary>Shows a few words where the player sees them while the window is minimised.</summary>
    public virtual void Announce(string text) { }

    /// <summary>No frames and no sound until <see cref="Restore"/>.</summary>
    public void Minimise() => FrameLoop.SetPaused(true);

    public void Restore() => FrameLoop.SetPaused(false);

    /// <summary>The window gained or lost the focus; the game goes on.</summary>
    public void Focus(bool focused) => FrameLoop.SetFocused(focused);
}
