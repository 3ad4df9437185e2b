using Platform;

namespace Game.Core;

/// <summary>Offered to authors: brings a plain number from one value to another; often only a timer that runs while the game stands still.</summary>
public sealed class TweenValue : UITweener
{
    public float from;
    public float to = 1;
    public float value;
    public Action<float>? onValueChanged;

    public static TweenValue Begin(SceneObject target, float duration, float fromValue, float toValue)
    {
        var tweener = Begin<TweenValue>(target, duration);
        (tweener.from, tweener.to) = (fromValue, toValue);
        return tweener;
    }

    public override void SetStartToCurrentValue() => from = value;
    public override void SetEndToCurrentValue() => to = value;

    protected override void OnUpdate(float factor, bool isFinished)
    {
        value = (1 - factor) * from + to * factor;
        onValueChanged?.Invoke(value);
    }
}
