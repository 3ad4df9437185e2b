using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: the frames of a flip-book.</summary>
public sealed record SpriteSequence(Sprite?[] Sprites);

/// <summary>Offered to templates: shows a flip-book, again and again.</summary>
public sealed class SpriteRendererFrameSequence : Component, IUpdate
{
    SpriteSequence? currentSpriteSequence;
    float passedTime;

    public SpriteRenderer? Renderer { get; set; }

    /// <summary>Another one begins with its first frame.</summary>
    public SpriteSequence? SpriteSequence { get; set; }

    public float Fps { get; set; } = 12;
    public bool IsFixedTime { get; set; }

    /// <summary>Whether it was last asked to play; the pages turn either way.</summary>
    public bool IsPlay { get; private set; }

    public void Play(bool resume)
    {
        IsPlay = true;
        if (!resume)
            passedTime = 0;
    }

    public void Stop() => IsPlay = false;

    public void Update()
    {
        if (!ReferenceEquals(currentSpriteSequence, SpriteSequence))
            passedTime = 0;
        currentSpriteSequence = SpriteSequence;
        if (Renderer == null || currentSpriteSequence?.Sprites is not { Length: > 0 } sprites)
            return;

        passedTime += IsFixedTime ? Clock.FixedStep : Clock.FrameTime;
        if (sprites[(int)(passedTime * Fps) % sprites.Length] is { } sprite)
            Renderer.Sprite = sprite;
    }
}
