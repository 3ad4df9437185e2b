namespace Kalvo.Engine.Game.Objects;

/// <summary>Which fixtures of a body a new filter goes to.</summary>
public enum CollisionMaskUpdate
{
    /// <summary>The one that was made first: the list that this name comes from has the newest at its head.</summary>
    Last = 0,
    All = 1,
}
