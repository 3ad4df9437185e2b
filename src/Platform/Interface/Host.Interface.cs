using System.Numerics;

namespace Platform;

/// <summary>
/// Input: the program with the window reports what its devices do while it reads the input; tests act as the player with
/// <see cref="Tap"/>, <see cref="Drag"/> and <see cref="Type"/>, which go through the same hit test and run the frames that they take.
/// </summary>
public partial class Host
{
    const double TestFrame = 1 / 60.0;
    const int DragFrames = 8;

    /// <summary>What was copied last, in this program or in others.</summary>
    public virtual string Clipboard { get; set; } = "";

    /// <summary>Saves what shows now as a PNG file.</summary>
    public virtual void SavePicture(string path) => ScreenPainter.Save(path);

    /// <summary>Where a pointer is, in pixels from the bottom left, and whether it is held down.</summary>
    public void ReportPointer(int id, Vector2 position, bool isDown)
    {
        Pointers.Report(id, position, isDown);
        Fingers.Report(id, position, isDown);
    }

    /// <summary>A finger was lifted, or the mouse left the window: nothing is under it any more.</summary>
    public void ReportPointerGone(int id, Vector2 position)
    {
        Pointers.Report(id, position, false, hasLeft: true);
        Fingers.Report(id, position, isDown: false);
    }

    public void ReportWheel(Vector2 position, Vector2 notches) => Pointers.Report(0, position, wheel: notches);

    public void ReportKey(Key key, bool isDown)
    {
        Keys.Report(key, isDown);
        if (isDown)
            TypedText.Report(key);
    }

    /// <summary>A held key repeats; that counts for typing only.</summary>
    public void ReportKeyRepeated(Key key) => TypedText.Report(key);

    public void ReportText(string text) => TypedText.Report(text);

    /// <summary>Presses and releases the middle of an object. What lies above it gets the tap instead, as it would from a player.</summary>
    public void Tap(SceneObject target)
    {
        var place = MiddleOf(target);
        ReportPointer(0, place, isDown: true);
        FrameLoop.Step(TestFrame);
        ReportPointer(0, place, isDown: false);
        FrameLoop.Step(TestFrame);
    }

    public void Tap(Component target) => Tap(target.Object);

    /// <summary>Drags from one window pixel to another and lets go there.</summary>
    public void Drag(Vector2 from, Vector2 to)
    {
        for (var i = 0; i <= DragFrames; i++)
        {
            ReportPointer(0, Vector2.Lerp(from, to, i / (float)DragFrames), isDown: true);
            FrameLoop.Step(TestFrame);
        }
        ReportPointer(0, to, isDown: false);
        FrameLoop.Step(TestFrame);
    }

    /// <summary>Types into the field that has the focus.</summary>
    public void Type(string text)
    {
        ReportText(text);
        FrameLoop.Step(TestFrame);
    }

    /// <summary>Whether a dialog of the system is open that has this button.</summary>
    public bool Offers(string button) => SystemWindow.Top?.Buttons.ContainsKey(button) == true;

    /// <summary>Taps a button of the system's dialog that is open.</summary>
    public void Answer(string button)
    {
        // The dialog gets its layout with its first frame.
        FrameLoop.Step(TestFrame);
        var offered = SystemWindow.Top?.Buttons ?? throw new ArgumentException($"No dialog is open that could offer \"{button}\".");
        Tap(offered.GetValueOrDefault(button) ?? throw new ArgumentException($"The dialog offers {string.Join(", ", offered.Keys)}, but not \"{button}\"."));
    }

    public void Press(Key key)
    {
        ReportKey(key, isDown: true);
        FrameLoop.Step(TestFrame);
        ReportKey(key, isDown: false);
        FrameLoop.Step(TestFrame);
    }

    /// <summary>The window pixel that shows the middle of an object.</summary>
    public static Vector2 MiddleOf(SceneObject target) => target.Transform is UiRect rect
        ? Vector2.Transform(rect.Local.Centre, rect.ToScreen)
        : throw new ArgumentException($"{target} has no place in the interface.");
}
