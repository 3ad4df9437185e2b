using System.Numerics;

namespace Platform;

/// <summary>
/// Something to see in the interface. It says what it looks like in <see cref="Build"/>, which runs again only after <see cref="Redraw"/>;
/// place, colour and opacity may change in every frame for nothing.
/// </summary>
public abstract class Graphic : Component, IResized
{
    static readonly List<Graphic> standing = [];

    readonly DrawList drawing = new();
    bool isOutdated = true;
    float fade = 1, fadeFrom = 1, fadeTo = 1, fadeStart, fadeSeconds;

    /// <summary>Multiplied with the colours of what it shows.</summary>
    public Colour Colour { get; set; } = Colour.White;

    public Material? Material { get; set; }

    /// <summary>Whether the pointer stops at it. What lies behind gets nothing then.</summary>
    public bool IsHitTarget { get; set; } = true;

    public UiRect Rect => (UiRect)Transform;

    /// <summary>What it looks like now, in the space of its rectangle.</summary>
    public DrawList Drawing
    {
        get
        {
            if (isOutdated)
                BuildAnew();
            return drawing;
        }
    }

    /// <summary>Its colour with its own fading on top.</summary>
    public Colour Tint
    {
        get
        {
            if (fadeSeconds > 0)
            {
                var done = Math.Clamp((Clock.RealNow - fadeStart) / fadeSeconds, 0, 1);
                fade = fadeFrom + (fadeTo - fadeFrom) * done;
                if (done >= 1)
                    fadeSeconds = 0;
            }
            return Colour.Fade(fade);
        }
    }

    /// <summary>Where it may draw, in the space of its rectangle; what lies wholly out of view is passed over.</summary>
    internal virtual Rect Covered => Rect.Local;

    /// <summary>The graphics that stand under no canvas: cameras show them in the world, where their units are those of the world.</summary>
    internal static IReadOnlyList<Graphic> Standing
    {
        get
        {
            standing.RemoveAll(static graphic => Canvas.Above(graphic.Transform) != null);
            return standing;
        }
    }

    /// <summary>Fades by a factor beside the colour, on real time; at once for 0 seconds.</summary>
    public void FadeAlpha(float to, float seconds)
    {
        _ = Tint;
        fadeFrom = fade;
        fadeTo = to;
        fadeStart = Clock.RealNow;
        fadeSeconds = seconds;
        if (seconds <= 0)
            fade = to;
    }

    /// <summary>Asks for the graphic to be built anew before it is next drawn.</summary>
    public void Redraw() => isOutdated = true;

    public virtual void OnResized() => Redraw();

    /// <summary>Whether a point inside the rectangle, in its own space, belongs to it.</summary>
    public virtual bool IsHit(Vector2 point) => true;

    internal override void RunningChanged()
    {
        // This also runs where nothing is drawn: a graphic that stayed on the list would keep its whole scene alive.
        if (!Running)
            standing.Remove(this);
        FindStand();
    }

    /// <summary>To be called when it may have left its canvas.</summary>
    internal void FindStand()
    {
        if (Running && Canvas.Above(Transform) == null && !standing.Contains(this))
            standing.Add(this);
    }

    protected abstract void Build(DrawList list);

    /// <summary>Sets a field that <see cref="Build"/> uses.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        Redraw();
    }

    void BuildAnew()
    {
        isOutdated = false;
        drawing.Clear();
        drawing.Version++;
        Guard.Run(() =>
        {
            Build(drawing);
            foreach (var component in Object.Components)
                if (component is IDrawEffect effect && component.ActiveAndEnabled)
                    effect.Change(drawing);
        }, this);
    }
}
