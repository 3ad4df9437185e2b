namespace Desktop.Scenes;

/// <summary>What a level of quality spends.</summary>
/// <param name="HasSmoothEdges">Whether the picture has several samples a pixel.</param>
/// <param name="Fineness">Meshes are as fine as if the picture had so many times its pixels across.</param>
/// <param name="ShadowPixels">Width and height of the map of shadows.</param>
/// <param name="ShadesFigures">Whether shadows fall on figures and props too, and not on the ground alone.</param>
sealed record Quality(bool HasSmoothEdges, float Fineness, int ShadowPixels, bool ShadesFigures = false)
{
    static readonly Quality[] levels = [new(false, 0.5f, 256), new(true, 0.8f, 512), new(HasSmoothEdges: true, 1.4f, 1024, ShadesFigures: true)];

    public static Quality Current => levels[Math.Clamp(Platform.Screen.Quality, 0, levels.Length - 1)];
}
