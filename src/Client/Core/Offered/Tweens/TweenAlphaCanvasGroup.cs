using Platform;

namespace Game.Core;

/// <summary>Offered to authors: fades the canvas group of its object.</summary>
public sealed class TweenAlphaCanvasGroup : UITweener
{
    public float from;
    public float to = 1;

    CanvasGroup? group;

    public CanvasGroup? CanvasGroupAlpha
    {
        get => group.Live() ?? Object.Get<CanvasGroup>();
        set => group = value;
    }

    /// <summary>The opacity of the group; 0 when there is none.</summary>
    public float value
    {
        get => CanvasGroupAlpha?.Alpha ?? 0;
        set => ApplyAlpha(CanvasGroupAlpha, value);
    }

    /// <inheritdoc cref="value"/>
    public float alpha
    {
        get => value;
        set => this.value = value;
    }

    /// <summary>With a duration of 0, the group gets its end value at once, and no listener is called.</summary>
    public static TweenAlphaCanvasGroup Begin(SceneObject target, float duration, float from, float to)
    {
        var tweener = Begin<TweenAlphaCanvasGroup>(target, duration);
        tweener.from = from;
        tweener.to = to;
        tweener.group = target.Get<CanvasGroup>();
        if (duration > 0)
            return tweener;

        tweener.Sample(1, isFinished: true);
        tweener.Enabled = false;
        return tweener;
    }

    public static void Stop(SceneObject target) => target.Get<TweenAlphaCanvasGroup>()?.Stop();

    public static void ApplyAlpha(CanvasGroup? group, float alpha)
    {
        if (group.Live() is { } live)
            live.Alpha = alpha;
    }

    public override void SetStartToCurrentValue() => from = value;
    public override void SetEndToCurrentValue() => to = value;
    public void SetCurrentValueToStart() => value = from;
    public void SetCurrentValueToEnd() => value = to;

    protected override void OnUpdate(float factor, bool isFinished) => value = (1 - factor) * from + to * factor;
}
