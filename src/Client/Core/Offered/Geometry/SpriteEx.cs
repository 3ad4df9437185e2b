using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: cuts parts out of sprites.</summary>
public static class SpriteEx
{
    /// <summary>A part of a sprite's picture, measured in pixels from its lower left corner; none for sprites that are drawn, not pictures.</summary>
    public static Sprite? GetCroppedSprite(this Sprite sprite, float xOffset, float yOffset, float width, float height, Vector2 pivot)
    {
        if (sprite.Texture is not { } texture)
            return null;

        var region = new Rect(sprite.Region.X + xOffset, sprite.Region.Y + yOffset, width, height);
        return new Sprite(texture, region, pivot) { PixelsPerUnit = 16 };
    }

    /// <summary>The sprite's own part of its texture; the texture itself when the sprite is as wide.</summary>
    public static Texture? ToTexture(this Sprite sprite)
    {
        if (sprite.Texture is not { } source || sprite.Region.Width == source.Width)
            return sprite.Texture;

        // Rows are stored from the top, regions are measured from the bottom.
        var (left, width, height) = ((int)sprite.Region.X, (int)sprite.Region.Width, (int)sprite.Region.Height);
        var top = source.Height - (int)sprite.Region.Y - height;
        var pixels = new byte[width * height * 4];
        for (var row = 0; row < height; row++)
            Array.Copy(source.Pixels, ((top + row) * source.Width + left) * 4, pixels, row * width * 4, width * 4);
        return new Texture(width, height, pixels);
    }
}
