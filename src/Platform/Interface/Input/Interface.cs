using System.Numerics;

namespace Platform;

/// <summary>
/// The interface as a whole: what it shows, and what lies under a pointer. An event goes to the nearest object, from the one that was hit
/// upwards, that has receivers for it, and all of them get it.
/// </summary>
public static class Interface
{
    /// <summary>How soon after a press the next one at its place belongs to the same double click.</summary>
    public const float DoubleClickSeconds = 0.35f;

    /// <summary>For so long after something came by surprise, presses are meant for what was there before.</summary>
    public const float SurpriseSeconds = 0.6f;

    /// <summary>The longest pause between the presses of somebody who is impatient.</summary>
    internal const float PressingSeconds = 1;

    static float restsUntil = float.MinValue;

    /// <summary>False stops all events of pointers and keys.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Whether events reach anything: windows of the system get theirs even while the game's interface is switched off.</summary>
    internal static bool Listens => Enabled || SystemWindow.Top != null;

    /// <summary>Whether the events of pointers reach anything; <see cref="Rest"/> holds them back, too.</summary>
    public static bool TakesPointers => Enabled && Clock.RealNow >= restsUntil || SystemWindow.Top != null;

    /// <summary>When the player last clicked anything, in real time.</summary>
    public static float LastClick { get; internal set; } = float.MinValue;

    /// <summary>A text field has the focus: keys mean letters now, not commands.</summary>
    public static bool IsTyping => TextField.Current != null;

    /// <summary>Everything to draw in this frame, the lowest first. Valid until it is next asked for.</summary>
    public static IReadOnlyList<Drawn> Drawn => DrawOrder.Collect();

    /// <summary>The graphics under no canvas, which cameras show in the world.</summary>
    public static IReadOnlyList<Graphic> Standing => Graphic.Standing;

    /// <summary>The objects that take hits at a window pixel, the top one first.</summary>
    public static void HitsAt(Vector2 pixel, List<SceneObject> into)
    {
        foreach (var graphic in DrawOrder.At(pixel))
            into.Add(graphic.Object);
    }

    /// <summary>Whether no element takes hits at a window pixel: what happens there is meant for the scene.</summary>
    public static bool IsFree(Vector2 pixel) => !DrawOrder.At(pixel).Any();

    /// <summary>Holds back pointers for some seconds of real time. A press that begins before their end means nothing, however long it lasts.</summary>
    public static void Rest(float seconds) => restsUntil = Clock.RealNow + seconds;

    /// <summary>Clicks an object as if the player had done it, even if something lies above it.</summary>
    public static void Click(SceneObject target, PointerInfo pointer)
    {
        LastClick = Clock.RealNow;
        Send<IClicked>(target, pointer, static (receiver, p) => receiver.OnClicked(p));
    }

    /// <summary>The top object under a pointer, or null.</summary>
    public static SceneObject? Entered(int pointer) => Pointers.Find(pointer)?.Info.Entered.Live();

    internal static void Reset() => (Enabled, restsUntil, LastClick) = (true, float.MinValue, float.MinValue);

    /// <summary>The nearest object, from here upwards, that receives such events.</summary>
    internal static SceneObject? Receiver<T>(SceneObject? from, Func<T, bool>? chooses = null) where T : class
    {
        for (var at = from.Live(); at != null; at = at.Transform.Parent?.Object)
            foreach (var component in at.Components)
                if (Receives<T>(component) && (chooses == null || chooses((component as T)!)))
                    return at;
        return null;
    }

    /// <summary>Sends an event to the nearest receiving object.</summary>
    internal static void Send<T>(SceneObject? from, PointerInfo pointer, Action<T, PointerInfo> call) where T : class
    {
        if (Receiver<T>(from) is { } target)
            SendTo(target, pointer, call);
    }

    /// <summary>Sends an event to the receivers of exactly this object.</summary>
    internal static void SendTo<T>(SceneObject target, PointerInfo pointer, Action<T, PointerInfo> call) where T : class
    {
        foreach (var component in target.Components.ToArray())
            if (Receives<T>(component))
                Guard.Run(static sent => sent.call(sent.receiver, sent.pointer), (call, receiver: (component as T)!, pointer), component);
    }

    static bool Receives<T>(Component component) =>
        component is T && component.ActiveAndEnabled && (component is not PointerEvents events || events.Listens(typeof(T)));
}
