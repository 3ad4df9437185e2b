using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>
/// A text that pops up over somebody, hops to the side and fades. It belongs to a lifetime: it ends that when it has faded, and goes back
/// to its pool when that ends. There are many in a second, so it moves itself instead of asking for motions.
/// </summary>
public abstract class FloatingTextComponent : MonoPoolItem, IUpdate
{
    public const float AnimDuration = 1.5f;

    const float PopSeconds = 0.2f, LeftChance = 0.6f;

    /// <summary>The camera looks from above, so height alone would not lift the text clear of a life bar: it also begins this far behind.</summary>
    const float BarClearance = 0.45f;

    /// <summary>For this long, no other text takes the place of a new one: the numbers of a volley would read as one number.</summary>
    const float CrowdedSeconds = 0.2f;

    const float LineHeight = 0.7f;

    /// <summary>The window's edge must cut no text: it begins so far inside the room, and beyond this distance from the middle it hops inwards.</summary>
    const float EdgeClearance = 1, EdgeDistance = 3;

    Lifetime.Definition? definition;
    Crowd crowd = null!;
    Action? callback;
    Vector3 start;
    float side, time;
    bool isFloating;

    /// <summary>How high above the ground it begins.</summary>
    public float ShiftY { get; init; } = 2.5f;

    /// <summary>How large it is once it has popped up. The later ones of a volley are smaller.</summary>
    public float Emphasis { get; set; } = 1;

    /// <summary>Of what is written, before any emphasis.</summary>
    protected abstract float Width { get; }

    Vector2 Size => new Vector2(Width, LineHeight) * Emphasis;

    public void Init(Lifetime.Definition definition, Crowd crowd)
    {
        this.definition = definition;
        this.crowd = crowd;
        definition.Lifetime.AddAction(ReturnToPool);
    }

    /// <param name="callback">Called when it has faded; not when its lifetime ends before.</param>
    public void StartAnim(Action? callback)
    {
        this.callback = callback;
        var place = Transform.Position + new Vector3(0, 0, BarClearance);
        place.X = Math.Clamp(place.X, EdgeClearance, 2 * WorldRoots.CentreX - EdgeClearance);
        start = crowd.FindPlace(this, place);
        var fromMiddle = start.X - WorldRoots.CentreX;
        side = MathF.Abs(fromMiddle) > EdgeDistance ? -MathF.Sign(fromMiddle)
            : start.X != place.X ? MathF.Sign(start.X - place.X)
            : Random.Shared.NextSingle() < LeftChance ? -1 : 1;
        time = 0;
        isFloating = true;
        Show();
    }

    public override void Reset()
    {
        base.Reset();
        isFloating = false;
        Emphasis = 1;
    }

    public void Update()
    {
        if (!isFloating)
            return;

        time += Clock.FrameTime;
        if (time < AnimDuration)
        {
            Show();
            return;
        }

        var faded = callback;
        isFloating = false;
        definition?.Terminate();
        faded?.Invoke();
    }

    protected abstract void SetAlpha(float alpha);

    /// <summary>It shrinks away more than it fades: the overlapping outlines of faint letters would show through each other.</summary>
    void Show()
    {
        var share = time / AnimDuration;
        var way = Ease.OutQuad.At(share);
        var hop = MathF.Min(Emphasis, 1);
        Transform.Position = start + new Vector3(side * way, ShiftY * 2 * share * (1 - share), 0) * hop;
        var popped = float.Lerp(0.6f, 1, Ease.OutBack.At(MathF.Min(time / PopSeconds, 1)));
        Transform.LocalScale = new Vector3(Emphasis * popped * (1 - Ease.InCubic.At(share)));
        SetAlpha(1 - Ease.InExpo.At(share));
    }

    /// <summary>
    /// The texts that have just popped up in one world. Those of a volley stand close above the first, smaller and in threes: in a tower of
    /// large texts, the upper ones would seem to belong to an enemy that stands behind.
    /// </summary>
    public sealed class Crowd
    {
        const float LaterSize = 0.65f, Step = 0.1f;

        readonly List<FloatingTextComponent> latest = [];

        /// <summary>The lowest place from here up that no other text has just taken.</summary>
        public Vector3 FindPlace(FloatingTextComponent newcomer, Vector3 place)
        {
            latest.Remove(newcomer);
            latest.RemoveAll(static text => text.time > CrowdedSeconds || text.CheckDisposed());
            if (!IsFree(place, newcomer.Size))
            {
                newcomer.Emphasis *= LaterSize;
                place = FindPlaceAbove(place, newcomer.Size);
            }

            latest.Add(newcomer);
            return place;
        }

        Vector3 FindPlaceAbove(Vector3 place, Vector2 size)
        {
            for (var height = Step; ; height += Step)
                foreach (var side in (ReadOnlySpan<int>)[0, -1, 1])
                {
                    var above = place + new Vector3(side * size.X, 0, height);
                    if (IsFree(above, size))
                        return above;
                }
        }

        bool IsFree(Vector3 place, Vector2 size)
        {
            foreach (var text in latest)
            {
                var room = (size + text.Size) / 2;
                if (MathF.Abs(place.X - text.start.X) < room.X - Step && MathF.Abs(place.Z - text.start.Z) < room.Y)
                    return false;
            }
            return true;
        }
    }
}
