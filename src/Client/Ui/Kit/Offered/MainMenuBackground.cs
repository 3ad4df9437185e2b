using Platform;

namespace Game.UI;

/// <summary>Offered to templates: a background that stays on a rectangle, with tiles at its sides that reach beyond the room around that rectangle.</summary>
public sealed class MainMenuBackground : Component, IUpdate
{
    /// <summary>Unless it is given, the nearest rectangle above the background.</summary>
    public UiRect? FollowTransform { get; set; }

    public UiRect? TileBackLeft { get; init; }
    public UiRect? TileBackRight { get; init; }

    public void Update()
    {
        if (FollowTransform.Live() is not { } followed || Transform is not UiRect rect)
            return;

        // Below the followed rectangle it turns and grows with it.
        if (!followed.Holds(rect))
        {
            rect.LocalRotation = followed.LocalRotation;
            rect.LocalScale = followed.LocalScale;
        }

        rect.Pivot = followed.Pivot;
        rect.SetSize(0, followed.Size.X);
        rect.SetSize(1, followed.Size.Y);
        rect.Position = followed.Position;
    }

    protected override void OnWake() => FollowTransform ??= Transform.Parent?.Object.Get<UiRect>(Find.Parents | Find.Inactive);

    protected override void OnStart()
    {
        Update();
        if (FollowTransform.Live() is not { Parent: UiRect room } followed)
            return;

        foreach (var tile in (ReadOnlySpan<UiRect?>)[TileBackLeft, TileBackRight])
        {
            tile.Live()?.SetSize(0, (room.Size.X + followed.Size.X) / 2);
            tile.Live()?.SetSize(1, room.Size.Y / 2);
        }
    }
}
