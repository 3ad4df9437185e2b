namespace Platform.Models;

/// <summary>What a face shows. A figure is in one mood at a time: clips set it, and a calm figure blinks by itself.</summary>
[Flags]
public enum Moods
{
    Calm = 1,
    Blink = 2,
    Cross = 4,
    Hurt = 8,
    Glad = 16,

    /// <summary>Knocked out, or dizzy.</summary>
    Out = 32,

    Any = Calm | Blink | Cross | Hurt | Glad | Out,
}
