namespace Utils.Tweens;

/// <summary>Offered to authors: maps how much of the time has passed to how much of the way is done.</summary>
public delegate float TweenTransition(float k);

/// <summary>Offered to authors: a value on its way from one number to another, moved on by hand.</summary>
public sealed class Tween
{
    TweenTransition transition = null!;
    float passedTime;

    public Tween(float from, float to, float duration, TweenTransition transition) => Reset(from, to, duration, transition);

    public float From { get; private set; }
    public float To { get; private set; }
    public float Duration { get; private set; }

    public float PassedTime
    {
        get => passedTime;
        set => passedTime = Math.Clamp(value, 0, Duration);
    }

    /// <summary>The share of the time that has passed; 1 when there is none to pass.</summary>
    public float Ratio => passedTime == Duration ? 1 : passedTime / Duration;

    public float ValueRatio => transition(Ratio);
    public float Value => From + (To - From) * ValueRatio;
    public bool IsComplete => Ratio == 1;

    public Tween Reset(float from, float to, float duration, TweenTransition transition)
    {
        if (duration < 0)
            throw new ArgumentException("Duration can not be less than zero");

        From = from;
        To = to;
        Duration = duration;
        this.transition = transition;
        PassedTime = 0;
        return this;
    }

    public void AdvanceTime(float deltaTime) => passedTime = Math.Min(passedTime + deltaTime, Duration);
    public float Calculate(float ratio) => transition(ratio);
}
