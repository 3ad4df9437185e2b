using System.Numerics;
using Platform;

namespace Game.UI.Comics;

/// <summary>
/// A picture in a panel, with its moves. Moves add up, and depend on nothing but the panel's time, so any moment can be shown by itself. Distances
/// count right and down, angles clockwise, times are seconds from the panel's beginning.
/// </summary>
public sealed class ComicProp
{
    readonly List<Action<float>> moves = [];
    readonly List<ComicProp> children = [];
    readonly UiRect rect;
    readonly Image? image;
    readonly Vector2 rest;
    Colour tint = Colour.White;
    float facing = 1;

    // The sum of the moves, for the moment that is being shown.
    Vector2 offset;
    float angle, scale, opacity;

    internal ComicProp(UiRect rect, Image? image)
    {
        this.rect = rect;
        this.image = image;
        rest = rect.Anchored;
    }

    /// <summary>Puts a sprite on this prop, to move with it; its middle lies so far from this one's.</summary>
    public ComicProp Add(string sprite, float x, float y, float width)
    {
        var picture = rect.AddPicture(sprite);
        return Adopt(picture.Rect, picture, x, y, width, width * picture.Sprite!.Size.Y / picture.Sprite.Size.X);
    }

    /// <summary>Adds a prop that shows nothing, for props that move together.</summary>
    public ComicProp AddGroup(float x, float y) => Adopt(rect.AddPart("Group"), null, x, y, 0, 0);

    /// <summary>Multiplies its colours: for night, and for white effects.</summary>
    public ComicProp Tint(string colour)
    {
        tint = Colour.Parse(colour);
        return this;
    }

    /// <summary>Mirrors the prop, so that it looks the other way.</summary>
    public ComicProp Flip()
    {
        facing = -facing;
        return this;
    }

    public ComicProp Turn(float degrees) => With(_ => angle += degrees);
    public ComicProp Spin(float degreesPerSecond) => With(time => angle += degreesPerSecond * time);

    public ComicProp Move(float x, float y, float start, float seconds, Ease ease = Ease.InOutSine) =>
        With(time => offset += new Vector2(x, y) * ease.At(Share(time, start, seconds)));

    /// <summary>Grows or shrinks to this many times its size.</summary>
    public ComicProp Scale(float to, float start, float seconds, Ease ease = Ease.InOutSine) =>
        With(time => scale *= float.Lerp(1, to, ease.At(Share(time, start, seconds))));

    /// <summary>Can't be seen before this time; then it springs up.</summary>
    public ComicProp Pop(float at) => With(time => scale *= Ease.OutBack.At(Share(time, at, 0.35f)));

    public ComicProp FadeIn(float start, float seconds) => With(time => opacity *= Share(time, start, seconds));
    public ComicProp FadeOut(float start, float seconds) => With(time => opacity *= 1 - Share(time, start, seconds));

    /// <summary>Moves to and fro, once in <paramref name="period"/> seconds. <see cref="Rock"/> turns and <see cref="Pulse"/> scales in the same way.</summary>
    public ComicProp Sway(float x, float y, float period) => With(time => offset += new Vector2(x, y) * Wave(time, period));

    public ComicProp Rock(float degrees, float period) => With(time => angle += degrees * Wave(time, period));
    public ComicProp Pulse(float share, float period) => With(time => scale *= 1 + share * Wave(time, period));

    internal static float Share(float time, float start, float seconds) => Math.Clamp((time - start) / seconds, 0, 1);

    internal void Pose(float time)
    {
        offset = Vector2.Zero;
        angle = 0;
        scale = opacity = 1;
        foreach (var move in moves)
            move(time);

        rect.Anchored = rest + offset with { Y = -offset.Y };
        rect.LocalEuler = new(0, 0, -angle);
        rect.LocalScale = new(scale * facing, scale, 1);
        image?.Colour = tint.Fade(opacity);
        foreach (var child in children)
            child.Pose(time);
    }

    static float Wave(float time, float period) => MathF.Sin(time * MathF.Tau / period);

    ComicProp Adopt(UiRect part, Image? picture, float x, float y, float width, float height)
    {
        children.Add(new ComicProp(part.Anchor(Alignment.Centre, x, y, width, height), picture));
        return children[^1];
    }

    ComicProp With(Action<float> move)
    {
        moves.Add(move);
        return this;
    }
}
