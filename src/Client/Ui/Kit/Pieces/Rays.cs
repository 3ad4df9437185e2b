using Platform;

namespace Game.UI;

/// <summary>Light that turns slowly behind something precious.</summary>
public sealed class Rays : Component
{
    public required Graphic Light { get; init; }

    public Colour Colour { get => Light.Colour; set => Light.Colour = value; }
}

public static class RaysPiece
{
    /// <summary>It is painted once for its size: make it grow by its scale.</summary>
    public static Rays AddRays(this UiRect parent, Colour colour, int count = 14)
    {
        var frame = parent.AddPart("Rays");
        var disc = frame.AddPart("Light").Fill();
        disc.Object.Add(new Spinner { RotationSpeed = 10 });
        var light = disc.Object.Add(new PaintedImage
        {
            Colour = colour,
            IsHitTarget = false,
            Paint = backdrop =>
            {
                var radius = disc.Size.X / 2;
                backdrop.Rays(radius, radius, radius, count, "#FFFFFF90");
                backdrop.Glow(radius, radius, radius * 0.55f, "#FFFFFFA0");
            },
        });
        return frame.Object.Add(new Rays { Light = light });
    }
}
