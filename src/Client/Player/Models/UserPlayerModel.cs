namespace Game;

/// <summary>The place of the hero's own stored state in the player's scope; the hero has none yet.</summary>
public sealed class UserPlayerModel : Controller;
