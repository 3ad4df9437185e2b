namespace Platform;

/// <summary>A bar that fills from the left. What was just lost stays white for a moment and then follows.</summary>
public sealed class Bar : Component
{
    const float MoveSeconds = 0.3f;
    const float LostWaits = 0.5f;
    const float LostSeconds = 0.8f;

    float value, filled, lost;

    public UiRect Filled { get; init; } = null!;
    public UiRect Lost { get; init; } = null!;

    /// <summary>From 0 to 1; it is there at once.</summary>
    public float Value { get => value; set => Show(value, 0); }

    /// <summary>The value, with a part beyond it that has just been lost.</summary>
    public void Show(float value, float lost)
    {
        Motions.KillAll(this);
        this.value = Math.Clamp(value, 0, 1);
        ShowFilled(this.value);
        ShowLost(Math.Clamp(value + lost, 0, 1));
    }

    /// <summary>Moves to another value.</summary>
    public void MoveTo(float value)
    {
        Motions.KillAll(this);
        this.value = Math.Clamp(value, 0, 1);
        Motions.Value(filled, this.value, MoveSeconds, ShowFilled, this);
        Motions.Value(Math.Max(filled, lost), this.value, LostSeconds, ShowLost, this).Delay(LostWaits);
    }

    void ShowFilled(float part)
    {
        filled = part;
        Place(Filled, part);
    }

    void ShowLost(float part)
    {
        lost = part;
        Place(Lost, part > filled ? part : 0);
    }

    static void Place(UiRect rect, float part)
    {
        rect.Object.Active = part > 0;
        Direction.LeftToRight.Span(rect, 0, part);
    }
}
