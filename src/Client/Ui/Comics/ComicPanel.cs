using System.Numerics;
using Platform;

namespace Game.UI.Comics;

/// <summary>One framed picture of a comic: a painted sky, props from back to front, and a slow camera. Places count from its upper left corner.</summary>
public sealed class ComicPanel
{
    public const float Width = 1000, Height = 1380;

    /// <summary>The frame covers this much of the picture's edge, and so its square corners.</summary>
    const float FrameOverlap = 14;

    readonly UiRect world, sky;
    readonly ComicProp props;
    readonly List<(float At, AudioId Sound)> sounds = [];
    (Vector2 Focus, float Zoom) from = (default, 1), to = (default, 1);

    internal ComicPanel(UiRect page)
    {
        Rect = page.AddPart("Panel").Anchor(Alignment.Centre, 0, -40, Width, Height);
        var window = Rect.AddPart("Window").Fill(FrameOverlap, FrameOverlap, FrameOverlap, FrameOverlap);
        window.Object.Add<Mask>();
        world = window.AddPart("World").Anchor(Alignment.Centre, 0, 0, Width, Height);
        sky = world.AddPart("Sky").Fill();
        props = new ComicProp(world.AddPart("Props").Place(0, 0, 0, 0), null);
        Rect.AddPicture("comic/frame").Fill();
    }

    internal UiRect Rect { get; }

    /// <summary>Paints the background, which stands still behind all props.</summary>
    public void Paint(Action<Backdrop> paint) => sky.Object.Add(new PaintedImage { Paint = paint });

    /// <summary>A sprite by its middle and its width.</summary>
    public ComicProp Add(string sprite, float x, float y, float width) => props.Add(sprite, x, y, width);

    /// <inheritdoc cref="ComicProp.AddGroup"/>
    public ComicProp AddGroup(float x, float y) => props.AddGroup(x, y);

    /// <summary>The camera glides from one view to the other. A view is enlarged round a point that keeps its place; a zoom is 1 or more.</summary>
    public void Camera((float X, float Y, float Zoom) from, (float X, float Y, float Zoom) to)
    {
        this.from = (new(from.X, from.Y), from.Zoom);
        this.to = (new(to.X, to.Y), to.Zoom);
    }

    public void Sound(AudioId sound, float at) => sounds.Add((at, sound));

    internal IEnumerable<AudioId> SoundsBetween(float after, float until) =>
        sounds.Where(entry => entry.At > after && entry.At <= until).Select(entry => entry.Sound);

    internal void Pose(float time)
    {
        var share = Ease.InOutSine.At(ComicProp.Share(time, 0, Comic.PanelSeconds));
        var zoom = float.Lerp(from.Zoom, to.Zoom, share);
        var shift = (new Vector2(Width, Height) / 2 - Vector2.Lerp(from.Focus, to.Focus, share)) * (zoom - 1);
        world.LocalScale = new(zoom);
        world.Anchored = shift with { Y = -shift.Y };
        props.Pose(time);
    }
}
