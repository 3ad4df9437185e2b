using Platform;

namespace Game.Core;

/// <summary>
/// Offered to authors: brings a value of its object from start to end while it is enabled, and tells when it is there. One that runs once switches itself
/// off at the end; <see cref="Begin{T}"/> takes it up again.
/// </summary>
public abstract class UITweener : Component, IUpdate
{
    /// <summary>The tweener whose listeners are being called. Another tweener that ends meanwhile calls none.</summary>
    public static UITweener? current;

    const float Immediately = 1000;

    static readonly Curve straight = new(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1, 0));

    public Method method = Method.Linear;
    public Style style = Style.Once;
    public Curve? animationCurve = straight;
    public bool ignoreTimeScale = true;
    public float delay;
    public float duration = 1;
    public bool steeperCurves;
    public int tweenGroup;
    public Action? onFinishedAction;

    /// <summary>Gets the message <see cref="callWhenFinished"/>, with this tweener, at the end of a single pass.</summary>
    public SceneObject? eventReceiver;

    public string? callWhenFinished;

    bool started;
    float startTime;
    float knownDuration;
    float speed = Immediately; // negative on the way back
    float factor;

    public enum Method { Linear = 0, EaseIn = 1, EaseOut = 2, EaseInOut = 3, BounceIn = 4, BounceOut = 5 }
    public enum Style { Once = 0, Loop = 1, PingPong = 2 }

    /// <summary>Called at the end of a single pass, before <see cref="onFinishedAction"/>.</summary>
    public UiEvent onFinished { get; } = new();

    /// <summary>How much of the way is done in a second.</summary>
    public float amountPerDelta
    {
        get
        {
            if (knownDuration == duration)
                return speed;

            knownDuration = duration;
            return speed = MathF.CopySign(duration > 0 ? 1 / duration : Immediately, speed);
        }
    }

    /// <summary>Starts the object's tweener of this kind anew, or adds one. <see cref="onFinished"/> and <see cref="onFinishedAction"/> stay.</summary>
    public static T Begin<T>(SceneObject target, float duration) where T : UITweener, new()
    {
        var all = new List<T>();
        target.GetAll(all);
        var tweener = all.Find(one => one.tweenGroup == 0) ?? target.Add(new T { Enabled = false });

        tweener.started = false;
        tweener.duration = duration;
        tweener.factor = 0;
        tweener.speed = MathF.Abs(tweener.amountPerDelta);
        tweener.style = Style.Once;
        tweener.animationCurve = straight;
        tweener.eventReceiver = null;
        tweener.callWhenFinished = null;
        tweener.Enabled = true;
        return tweener;
    }

    public virtual void SetStartToCurrentValue() { }
    public virtual void SetEndToCurrentValue() { }

    /// <summary>Removes the tweener from its object.</summary>
    public void Stop() => Scene.Destroy(this);

    public void Update()
    {
        var (delta, time) = ignoreTimeScale ? (Clock.RealFrameTime, Clock.RealNow) : (Clock.FrameTime, Clock.Now);
        if (!started)
        {
            started = true;
            startTime = time + delay;
        }

        if (time < startTime)
            return;

        factor += amountPerDelta * delta;
        if (style == Style.Once && (duration == 0 || factor is > 1 or < 0))
        {
            Finish();
            return;
        }

        if (style == Style.Loop && factor > 1)
            factor -= MathF.Floor(factor);
        if (style == Style.PingPong && factor is > 1 or < 0)
        {
            factor = factor > 1 ? 1 - (factor - MathF.Floor(factor)) : -factor - MathF.Floor(-factor);
            speed = -speed;
        }

        Sample(factor, isFinished: false);
    }

    /// <summary>Shows the state at a share of the way, shaped by method and curve.</summary>
    public void Sample(float share, bool isFinished)
    {
        var v = Shape(Math.Clamp(share, 0, 1));
        OnUpdate(animationCurve?.At(v) ?? v, isFinished);
    }

    protected abstract void OnUpdate(float factor, bool isFinished);

    void Finish()
    {
        factor = Math.Clamp(factor, 0, 1);
        Sample(factor, isFinished: true);
        Enabled = false;
        if (current != null)
            return;

        current = this;
        try
        {
            onFinished.Raise();
            if (!string.IsNullOrEmpty(callWhenFinished))
                eventReceiver.Live()?.Send(callWhenFinished, this);
            onFinishedAction?.Invoke();
        }
        finally
        {
            current = null;
        }
    }

    float Shape(float v)
    {
        switch (method)
        {
            case Method.EaseIn:
                v = 1 - MathF.Sin(0.5f * MathF.PI * (1 - v));
                return steeperCurves ? v * v : v;
            case Method.EaseOut:
                v = MathF.Sin(0.5f * MathF.PI * v);
                return steeperCurves ? 1 - (1 - v) * (1 - v) : v;
            case Method.EaseInOut:
                v -= MathF.Sin(v * 2 * MathF.PI) / (2 * MathF.PI);
                if (!steeperCurves)
                    return v;

                var w = 2 * v - 1;
                var left = 1 - MathF.Abs(w);
                return (w >= 0 ? 1 : -1) * (1 - left * left) * 0.5f + 0.5f;
            case Method.BounceIn: return Bounce(v);
            case Method.BounceOut: return 1 - Bounce(1 - v);
            default: return v;
        }
    }

    static float Bounce(float v) =>
        v < 0.363636f ? 7.5685f * v * v
        : v < 0.727272f ? 7.5625f * (v - 0.545454f) * (v - 0.545454f) + 0.75f
        : v < 0.90909f ? 7.5625f * (v - 0.818181f) * (v - 0.818181f) + 0.9375f
        : 7.5625f * (v - 0.9545454f) * (v - 0.9545454f) + 0.984375f;
}
