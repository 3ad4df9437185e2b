using System.Numerics;
using Platform;

namespace Journeys;

/// <summary>What the player does with pointer and keys. All of it goes through the real hit test.</summary>
public sealed partial class ScriptedPlayer
{
    const int Mouse = 0, DragFrames = 8, MaxWheelNotches = 300;

    /// <summary>Where and when the last click was.</summary>
    (Vector2 Place, float Time) lastClick = (default, float.MinValue);

    /// <summary>
    /// Waits until something with this text or name shows, stands still, can be used and is not covered, and taps it. Of several, it takes
    /// the first, or the one that lies closest in the tree to <paramref name="near"/>: <c>Tap("Buy", near: "Bag of gold")</c>.
    /// </summary>
    public void Tap(string what, string? near = null) => ClickOn(() => Aim(what, near));

    /// <summary>Taps an element that the journey has found by itself.</summary>
    public void Tap(Component target) => ClickOn(() => Aim(() => [target.Object], $"{target}"));

    public void DoubleTap(string what, string? near = null) => DoubleTap(Aim(what, near));

    public void DoubleTap(Vector2 place)
    {
        Click(place);
        ClickAgain(place, afterFrames: 3);
    }

    /// <summary>Whether a tap would reach it now.</summary>
    public bool CanTap(string what, string? near = null) => Sight.Find(what, near).Exists(thing => Sight.TapPoint(thing) != null);

    public bool CanTap(Component target) => Sight.TapPoint(target.Object) != null;

    /// <summary>Taps, and goes on clicking quickly at that place for some seconds, whatever comes under the pointer.</summary>
    public void Hurry(string what, string? near = null) => Hurry(Aim(what, near));

    public void Hurry(Vector2 place)
    {
        const int clicks = 40;
        Click(place);
        for (var click = 1; click < clicks; click++)
            ClickAgain(place, afterFrames: 7);
    }

    /// <summary>Taps a point, whatever is there. After another tap there it first waits, so that the two are no double click.</summary>
    public void Click(Vector2 pixel)
    {
        OutwaitLastClick(pixel, Interface.DoubleClickSeconds);
        lastClick = (pixel, Clock.RealNow);
        Hold(pixel);
        Release(pixel);
    }

    /// <summary>Clicks so soon after the last click that the game takes the two together.</summary>
    void ClickAgain(Vector2 place, int afterFrames)
    {
        Frames(afterFrames);
        lastClick.Time = Clock.RealNow;
        Hold(place);
        Release(place);
    }

    /// <summary>After another click there it first waits, so that the player doesn't seem impatient. The target may move meanwhile.</summary>
    void ClickOn(Func<Vector2> aim)
    {
        var place = aim();
        Click(OutwaitLastClick(place, Interface.PressingSeconds + (float)FrameSeconds) ? aim() : place);
    }

    /// <summary>False when there was nothing to wait for.</summary>
    bool OutwaitLastClick(Vector2 pixel, float seconds)
    {
        var hasWaited = false;

        // The last click may have closed the program, and its clock stands still.
        while (FrameLoop.IsRunning && Vector2.Distance(pixel, lastClick.Place) < 10
            && Clock.RealNow - lastClick.Time is >= 0 and var passed && passed <= seconds)
        {
            Frames();
            hasWaited = true;
        }

        return hasWaited;
    }

    /// <summary>The window pixel at a share of its width and height, from the upper left corner.</summary>
    public static Vector2 Pixel(float x, float y) => new(x * Screen.Width, (1 - y) * Screen.Height);

    /// <summary>One frame with the button held at a point.</summary>
    public void Hold(Vector2 pixel)
    {
        Host.ReportPointer(Mouse, pixel, isDown: true);
        Frames();
    }

    public void Release(Vector2 pixel)
    {
        Host.ReportPointer(Mouse, pixel, isDown: false);
        Frames();
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        for (var i = 0; i <= DragFrames; i++)
            Hold(Vector2.Lerp(from, to, i / (float)DragFrames));
        Release(to);
    }

    /// <summary>Turns the wheel; positive notches go towards the end of a list.</summary>
    public void Wheel(Vector2 pixel, float notches)
    {
        Host.ReportWheel(pixel, new Vector2(0, -notches));
        Frames(4);
    }

    /// <summary>Turns the wheel over the middle of the screen, or over a point, down and then up, until the thing is well in view.</summary>
    public void ScrollTo(string what, Vector2? over = null)
    {
        for (var i = 0; !Sight.Find(what).Exists(Sight.IsWhole); i++)
        {
            if (i == MaxWheelNotches)
                throw Failure($"The player scrolled in vain for \"{what}\".");
            Wheel(over ?? Pixel(0.5f, 0.55f), i < MaxWheelNotches / 3 ? 1 : -1);
        }
    }

    /// <summary>Types into the field that has the focus, once there is one.</summary>
    public void Type(string text)
    {
        Until(() => Interface.IsTyping, what: "a field with the focus");
        Host.ReportText(text);
        Frames();
    }

    public void Press(Key key)
    {
        Host.ReportKey(key, isDown: true);
        Frames();
        Host.ReportKey(key, isDown: false);
        Frames();
    }

    public void Back() => Press(Key.Escape);

    /// <summary>Minimises the window for this long, on the device's clock and the server's, and restores it.</summary>
    public void Minimise(TimeSpan span)
    {
        Host.Minimise();
        clock.Pass(span.TotalSeconds);
        FrameLoop.Step(span.TotalSeconds);
        Host.Restore();
        Frames();
    }

    Vector2 Aim(string what, string? near) => Aim(() => Sight.Find(what, near), near == null ? $"\"{what}\"" : $"\"{what}\" near \"{near}\"");

    Vector2 Aim(Func<List<SceneObject>> candidates, string name)
    {
        // What breathes or floats never stands quite still.
        const float stillPixels = 0.75f;
        Vector2? place = null;
        Until(StandsStill, what: $"a chance to tap {name}");
        return place!.Value;

        bool StandsStill()
        {
            var before = place;
            place = candidates().Select(Sight.TapPoint).FirstOrDefault(point => point != null);
            return place != null && before != null && Vector2.Distance(place.Value, before.Value) < stillPixels;
        }
    }
}
