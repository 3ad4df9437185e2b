namespace Platform;

/// <summary>
/// Anything that can be destroyed while others still hold it: scene objects, components, textures, sprites, materials, sounds, bundles.
/// Ask with <see cref="Existence.Live{T}"/> whether a kept reference still means something; comparing with null doesn't tell.
/// </summary>
public abstract class PlatformObject
{
    static int lastNumber;

    /// <summary>Unique while the program runs.</summary>
    public int Number { get; } = Interlocked.Increment(ref lastNumber);

    /// <summary>Set as soon as destruction was asked for: from then on the object reads as missing.</summary>
    internal bool Gone;

    /// <summary>Lets go of what the object holds besides memory. Called once, when it is destroyed.</summary>
    internal virtual void Release() { }
}

public static class Existence
{
    /// <summary>The thing itself, or null when it is missing or destroyed. Works through interfaces too.</summary>
    public static T? Live<T>(this T? thing) where T : class => thing is PlatformObject { Gone: true } ? null : thing;
}
