namespace Platform;

/// <summary>Shows what lies below its object only inside its rectangle, upright in the window.</summary>
public sealed class Mask : Component
{
    /// <summary>Free space inside the rectangle's edges.</summary>
    public Margins Padding { get; set; }
}
