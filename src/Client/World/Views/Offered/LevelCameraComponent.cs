using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: lets an orthographic camera show the same width of the world on every screen.</summary>
public sealed class LevelCameraComponent : Component, IUpdate
{
    public Camera? Camera { get; init; }
    public int Width { get; init; } = 1080;

    public void Update()
    {
        if (Camera is { Enabled: true })
            Camera.HalfHeight = (float)Width * Screen.Height / Screen.Width / 2;
    }
}
