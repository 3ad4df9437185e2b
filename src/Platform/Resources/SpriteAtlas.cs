namespace Platform;

/// <summary>Sprites that belong together, in a fixed order.</summary>
public sealed class SpriteAtlas(params Sprite[] sprites) : PlatformObject
{
    public IReadOnlyList<Sprite> Sprites => sprites;

    public Sprite? this[string name] => Array.Find(sprites, sprite => sprite.Name == name);
}
