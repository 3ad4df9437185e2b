using System.Globalization;
using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: a life bar with a number.</summary>
public interface IHealthBarComponent
{
    int Current { get; set; }
    Vector3 Position { get; set; }
    bool IsHidden { get; set; }

    void Initialize(int totalHealth, int currentHealth, int baseTotalHealth);

    void DestroyBarWithFade(float seconds);
}

/// <summary>Offered to templates: a life bar with a number and tick marks, the wider the more health its owner has gained.</summary>
public sealed class HealthBarComponent : WorldLifeBar, IHealthBarComponent
{
    const float MinWidth = 1.8f, MaxWidth = 2.3f, Border = 0.08f, LinesMargin = 0.05f;

    int currentHp;
    float? segmentWidth;

    public Label TextCountLife { get; init; } = null!;
    public SpriteRenderer Lines { get; init; } = null!;

    /// <summary>The health between two tick marks.</summary>
    public float StepLines { get; init; }

    public float CoefIncreaseLifeBar { get; init; }

    public int Current
    {
        get => currentHp;
        set => ShowHealth(currentHp = value, DamageAnimationTime);
    }

    /// <summary>The bar glides to hang centred above what it is given.</summary>
    public Vector3 Position
    {
        get => Transform.Position;
        set => TargetPosition = value + new Vector3(-HalfWidth, OffsetFromPlayerY, 0);
    }

    public Quaternion Rotation { get => Transform.Rotation; set => TargetRotation = value; }

    public bool IsHidden
    {
        get;
        set => Object.Active = !(field = value);
    }

    public void Initialize(int totalHealth, int currentHealth, int baseTotalHealth)
    {
        var width = baseTotalHealth > 0
            ? Math.Clamp(MinWidth * totalHealth / (CoefIncreaseLifeBar * baseTotalHealth + baseTotalHealth), MinWidth, MaxWidth)
            : Background.Size.X;
        currentHp = currentHealth;
        ProgressBarMain.MaxWidth = ProgressBarSecond.MaxWidth = width - Border;
        InitFills(currentHealth, totalHealth);
        Background.Size = Background.Size with { X = width };
        TextCountLife.Text = currentHealth.ToString(CultureInfo.InvariantCulture);
        if (TextCountLife.Object.Active)
            PlaceLines(totalHealth);
        TextCountLife.Transform.Position = TextCountLife.Transform.Position with { X = Transform.Position.X + HalfWidth - Border };
        Object.Active = !IsHidden;
    }

    public void ActivityTextCountLife(bool isActive) => Object.Active = Lines.Object.Active = TextCountLife.Object.Active = isActive;

    public void DestroyBarWithFade(float seconds)
    {
        FadeSprites(seconds);
        TweenTimers.StartTimer(seconds, () => Scene.Destroy(Object));
    }

    void PlaceLines(int totalHealth)
    {
        segmentWidth ??= Lines.Size.X;
        var segments = (int)(currentHp / StepLines);
        Lines.Object.Active = segments >= 2;
        if (segments < 2)
            return;

        var width = segmentWidth.Value * segments;
        Lines.Transform.LocalScale = Lines.Transform.LocalScale with { X = HalfWidth * 2 / width };
        Lines.Size = Lines.Size with { X = width * currentHp / totalHealth - LinesMargin };
    }
}
