namespace Platform;

/// <summary>A bar that fills from the left. What was just lost stays white for a moment and then follows.</summary>
public sealed class Bar : Component
{
    const float MoveSeconds = 0.3f;
    const float LostWaits = 0.5f;
    const float LostSeconds = 0.8f;

    float value, filled, lost;
    Motion? filling, following;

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
        filling?.Kill();
        this.value = Math.Clamp(value, 0, 1);
        filling = Motions.Value(filled, this.value, MoveSeconds, ShowFilled, this);
        if (this.value < lost && following is not { IsActive: true })
            Follow(LostWaits);
    }

    /// <summary>A further loss does not hold up the white part that shrinks already: it shrinks once more afterwards.</summary>
    void Follow(float wait) => following = Motions.Value(lost, value, LostSeconds, ShowLost, this).Delay(wait).Completed(() =>
    {
        if (lost > value)
            Follow(0);
    });

    void ShowFilled(float part)
    {
        filled = part;
        Place(Filled, part);
        ShowLost(lost);
    }

    void ShowLost(float part)
    {
        lost = Math.Max(part, filled);
        Place(Lost, lost > filled ? lost : 0);
    }

    static void Place(UiRect rect, float part)
    {
        rect.Object.Active = part > 0;
        Direction.LeftToRight.Span(rect, 0, part);
    }
}
