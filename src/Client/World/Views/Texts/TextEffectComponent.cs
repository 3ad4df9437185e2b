using Platform;

namespace Game.Worlds.Components;

/// <summary>A word over somebody, such as that of a miss.</summary>
public sealed class TextEffectComponent : FloatingTextComponent
{
    public Label Text { get; init; } = null!;

    protected override float Width => Text.PreferredExtent(0).Preferred * Text.Transform.Parent!.LocalScale.X;

    public void SetText(int value, bool decrease, Colour colour) => SetText(decrease ? $"-{value}" : $"+{value}", colour, null);

    public void SetText(string text, Action? callback) => SetText(text, Colour.White, callback);

    public void SetText(string text, Colour colour, Action? callback)
    {
        Text.Text = text;
        Text.Colour = colour;
        StartAnim(callback);
    }

    protected override void SetAlpha(float alpha) => Text.Colour = Text.Colour with { A = alpha };
}
