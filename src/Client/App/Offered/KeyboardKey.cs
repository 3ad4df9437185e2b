using Platform;

namespace Game;

/// <summary>Offered to authors: what a <see cref="KeyboardKey"/> has done.</summary>
public enum InputKeyState { None = 0, Down = 1, Pressed = 2, Up = 3 }

/// <summary>Offered to authors: watches one key.</summary>
public sealed class KeyboardKey
{
    readonly Key keyCode;
    readonly Signal<KeyboardKey> onChange;

    /// <param name="update">When to look at the key; usually the signal of each frame.</param>
    public KeyboardKey(Lifetime lifetime, Key keyCode, ISignalSubsribe update)
    {
        this.keyCode = keyCode;
        onChange = new(lifetime);
        update.Subscribe(lifetime, Update);
    }

    public InputKeyState State { get; private set; }

    public void SubscribeOnChange(Lifetime lifetime, Action<KeyboardKey> listener) => onChange.Subscribe(lifetime, listener);

    public void SubscribeOnChange(Lifetime lifetime, InputKeyState state, Action<KeyboardKey> listener) => onChange.Subscribe(lifetime, key =>
    {
        if (key.State == state)
            listener(key);
    });

    void Update()
    {
        var state = Keys.WentDown(keyCode) ? InputKeyState.Down
            : Keys.Held(keyCode) ? InputKeyState.Pressed
            : Keys.WentUp(keyCode) ? InputKeyState.Up
            : InputKeyState.None;
        if (state == State)
            return;

        State = state;
        onChange.Fire(this);
    }
}
