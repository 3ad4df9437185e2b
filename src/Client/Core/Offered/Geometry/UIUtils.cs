using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: calls on interface elements that may be missing or destroyed; then nothing happens.</summary>
public static class UIUtils
{
    public static void AddClickListener(this Button? button, Action listener) => button.Live()?.Clicked.Add(listener);
    public static void RemoveClickListener(this Button? button, Action listener) => button.Live()?.Clicked.Remove(listener);
    public static void AddValueChangeListener(this Slider? slider, Action<float> listener) => slider.Live()?.Changed.Add(listener);
    public static void RemoveValueChangeListener(this Slider? slider, Action<float> listener) => slider.Live()?.Changed.Remove(listener);
    public static void AddToggleListener(this Toggle? toggle, Action<bool> listener) => toggle.Live()?.Changed.Add(listener);
    public static void RemoveValueChangeListener(this Toggle? toggle, Action<bool> listener) => toggle.Live()?.Changed.Remove(listener);
    public static string GetText(this Label? label, string defaultValue) => label.Live()?.Text ?? defaultValue;
    public static Sprite? GetSprite(this Graphic? graphic) => graphic.Checked<Image>()?.Sprite;

    public static void SetText(this Label? label, string text)
    {
        if (label.Live() is { } live)
            live.Text = text;
    }

    public static void SetActive(this SceneObject? target, bool active)
    {
        if (target.Live() is { } live)
            live.Active = active;
    }

    public static void SetSprite(this Graphic? graphic, Sprite? sprite)
    {
        if (graphic.Checked<Image>() is { } image)
            image.Sprite = sprite;
    }

    /// <summary>Fills a reference that is missing with the first such component on the object or below it.</summary>
    public static void FindAndSet<T>(ref T? component, SceneObject target) where T : class => component = component.Live() ?? target.Get<T>(Find.Children);
}
