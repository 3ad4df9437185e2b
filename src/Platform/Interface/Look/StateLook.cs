using System.Numerics;

namespace Platform;

/// <summary>Shows what the state of a button or another usable thing is: pressed it sinks or shrinks, disabled it turns grey.</summary>
public sealed class StateLook : Component
{
    const float Sink = 8;
    const float Shrink = 0.93f;

    readonly List<(Label Label, TextStyle Style)> labels = [];
    Vector2 rest;
    bool wasMuted;

    /// <summary>The ground, which changes its look while it is pressed.</summary>
    public Image? Body { get; init; }
    public Sprite? PressedSprite { get; set; }

    /// <summary>Sinks with the ground, or shrinks when there is no sprite for that.</summary>
    public UiRect? Face { get; init; }

    protected override void OnWake()
    {
        rest = Face?.Anchored ?? default;
        if (Object.Get<Selectable>() is not { } shown)
            return;

        shown.Shown.Wire(Show);
        Show(shown.State);
    }

    void Show(SelectState state)
    {
        var isPressed = state == SelectState.Pressed;
        if (PressedSprite != null)
            Body!.Override = isPressed ? PressedSprite : null;
        if (Face != null && PressedSprite != null)
            Face.Anchored = isPressed ? rest - Vector2.UnitY * Sink : rest;
        else if (Face != null)
            Face.LocalScale = isPressed ? new Vector3(Shrink, Shrink, 1) : Vector3.One;
        Mute(state == SelectState.Disabled);
    }

    void Mute(bool isMuted)
    {
        if (isMuted == wasMuted)
            return;

        wasMuted = isMuted;
        List<Graphic> graphics = [];
        Object.GetAll(graphics, Find.Children | Find.Inactive);
        foreach (var image in graphics.OfType<Image>())
            image.IsMuted = isMuted;
        foreach (var (label, style) in labels)
            label.Style = style;
        labels.Clear();
        if (!isMuted)
            return;

        foreach (var label in graphics.OfType<Label>())
        {
            labels.Add((label, label.Style));
            label.Style = Theme.Disabled(label.Style);
        }
    }
}
