using System.Numerics;
using Platform.Models;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>The colours of all figures as a picture: a row for each, from shade to light; its dark line stands in the last columns.</summary>
sealed unsafe class GpuPalette : IDisposable
{
    public const int Rows = 512;
    const int Columns = 64, LineColumns = 3;

    /// <summary>Where the tones change, as shares of the row.</summary>
    const float ShadeEnd = 0.47f, LightStart = 0.83f, Softness = 0.018f;

    int filled, version;

    public uint Texture { get; } = Rlgl.LoadTexture(null, Columns, Rows, PixelFormat.UncompressedR8G8B8A8, 1);

    /// <summary>Paints what was added since the last time.</summary>
    public void Update(Palette palette)
    {
        if (filled == 0)
        {
            const int filterAcross = 0x2800, filterUp = 0x2801, linear = 0x2601, wrapAcross = 0x2802, clamp = 0x812F;
            Rlgl.TextureParameters(Texture, filterAcross, linear);
            Rlgl.TextureParameters(Texture, filterUp, linear);
            Rlgl.TextureParameters(Texture, wrapAcross, clamp);
        }
        if (version != palette.Version)
            (version, filled) = (palette.Version, 0);
        var count = palette.Rows.Count;
        if (count == filled)
            return;
        if (count > Rows)
            throw new InvalidOperationException($"There are {count} colours of figures; {Rows} are the most.");

        var pixels = new byte[(count - filled) * Columns * 4];
        for (var i = 0; i < pixels.Length; i += 4)
        {
            var colour = Tone(palette.Rows[filled + i / 4 / Columns], i / 4 % Columns) * 255;
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z, 255);
        }
        fixed (byte* data = pixels)
            Rlgl.UpdateTexture(Texture, 0, filled, Columns, count - filled, PixelFormat.UncompressedR8G8B8A8, data);
        filled = count;
    }

    static Vector3 Tone(Palette.Tones tones, int column)
    {
        if (column >= Columns - LineColumns)
            return tones.Line;
        var light = column / (Columns * 0.9f);
        return Vector3.Lerp(
            Vector3.Lerp(tones.Shade, tones.Base, Step(ShadeEnd, light)), tones.Light, Step(LightStart, light) * 0.75f);
    }

    static float Step(float edge, float value) => Math.Clamp((value - edge) / (2 * Softness) + 0.5f, 0, 1);

    public void Dispose() => Rlgl.UnloadTexture(Texture);
}
