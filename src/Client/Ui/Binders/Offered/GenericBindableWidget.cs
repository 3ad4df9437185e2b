using Platform;

namespace Game.UI;

/// <summary>
/// Offered to templates: a widget whose values are set by name. A binder reads one by naming the typed getter as its member and the key as its parameter.
/// After setting values the owner announces the change.
/// </summary>
public sealed class GenericBindableWidget : APropertyBindableBehaviour
{
    readonly Dictionary<string, object?> data = [];

    public Action? Click;

    /// <summary>The keys that may be set; none allows all.</summary>
    public string[] Keys { get; init; } = [];

    public void SetValue(string key, object? value)
    {
        if (Keys.Length > 0 && !Keys.Contains(key))
            throw new ArgumentException("GenericBindableWidget does not contain key: " + key);
        data[key] = value;
    }

    [Bindable] public int GetInt(string key) => Get<int>(key);
    [Bindable] public float GetSingle(string key) => Get<float>(key);
    [Bindable] public bool GetBoolean(string key) => Get<bool>(key);
    [Bindable] public string? GetString(string key) => Get<string>(key);
    [Bindable] public Sprite? GetSprite(string key) => Get<Sprite>(key);
    [Bindable] public Collection GetCollection(string key) => Get<Collection>(key);
    [Bindable] public Action? GetAction(string key) => Get<Action>(key);
    [Bindable] public Colour GetColor(string key) => Get<Colour>(key);

    public void DoClick() => Click?.Invoke();

    T? Get<T>(string key) => data.TryGetValue(key, out var value) ? (T?)value : default;
}
