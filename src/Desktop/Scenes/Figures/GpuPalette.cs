using System.Numerics;
using Desktop.Gpu;
using Platform.Models;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>The colours of all figures as a picture: a row for each, from shade to light; its dark line stands in the last columns.</summary>
sealed unsafe class GpuPalette : IDisposable
{
    public const int Rows = 1024;

    /// <summary>The share of a row that the tones take, as the shader counts it.</summary>
    const float LitShare = 0.9f;

    const int Columns = 128, LineColumns = 6;

    /// <summary>Where the shade ends and the light begins, as cosines of the angle to the light, and how wide these two steps are.</summary>
    const float ShadeEnd = 0.17f, ShadeStep = 0.16f, LightStart = 0.8f, LightStep = 0.1f;

    /// <summary>The share of the way from tone to tone that runs evenly instead of in a step, which keeps large faces from looking flat.</summary>
    const float Even = 0.3f;

    /// <summary>All lines lean towards the ink of the interface, so that a figure has one outline and not one for each colour.</summary>
    static readonly Vector3 ink = new Vector3(0x1C, 0x13, 0x38) / 255;

    int filled, version;

    public GpuPalette() => GpuTextures.Smooth(Texture, repeats: false);

    public uint Texture { get; } = Rlgl.LoadTexture(null, Columns, Rows, PixelFormat.UncompressedR8G8B8A8, 1);

    /// <summary>Paints what was added or changed since the last time.</summary>
    public void Update(Palette palette)
    {
        if (version != palette.Version)
        {
            version = palette.Version;
            filled = 0;
        }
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
            return Vector3.Lerp(tones.Line, ink, 0.7f);

        var light = (column + 0.5f) / (Columns * LitShare) * 2 - 1;
        var lit = float.Lerp(Step(ShadeEnd, ShadeStep, light), Step(ShadeEnd, 0.9f, light), Even);
        var bright = float.Lerp(Step(LightStart, LightStep, light), Step(LightStart, 0.5f, light), Even * 1.5f);
        return Vector3.Lerp(Vector3.Lerp(tones.Shade, tones.Base, lit), tones.Light, bright * 0.62f);
    }

    static float Step(float middle, float width, float value)
    {
        var t = Math.Clamp((value - middle) / width + 0.5f, 0, 1);
        return t * t * (3 - 2 * t);
    }

    public void Dispose() => Rlgl.UnloadTexture(Texture);
}
