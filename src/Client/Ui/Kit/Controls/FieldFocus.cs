using Platform;

namespace Game.UI;

/// <summary>Gives its field the focus when it appears.</summary>
public sealed class FieldFocus : Component
{
    protected override void OnStart() => Object.Get<TextField>()!.Focused = true;
}

public static class Fields
{
    /// <summary>For the field of a popup: it has the focus at once, and Enter agrees.</summary>
    public static TextField AgreesOnEnter(this TextField field, Action agree)
    {
        field.Object.Add<FieldFocus>();
        return field.OnEnter(agree);
    }

    public static TextField OnEnter(this TextField field, Action action)
    {
        field.Ended.Wire(_ =>
        {
            if (Keys.WentDown(Key.Enter))
                action();
        });
        return field;
    }
}
