using Platform;

namespace Game;

/// <summary>Fades an image in whenever it appears.</summary>
public sealed class ImageFadeInComponent : Component
{
    Motion? fade;

    public Image? Image { get; init; }
    public float Delay { get; init; }
    public float Duration { get; init; } = 1;

    protected override void OnEnabled()
    {
        if ((Image ?? Object.Get<Image>()) is not { } image)
            return;

        image.Colour = image.Colour with { A = 0 };
        fade = Motions.Fade(image, 1, Duration).Delay(Delay);
    }

    protected override void OnDisabled()
    {
        fade?.Kill();
        if ((Image ?? Object.Get<Image>()) is { } image)
            image.Colour = image.Colour with { A = 1 };
    }
}
