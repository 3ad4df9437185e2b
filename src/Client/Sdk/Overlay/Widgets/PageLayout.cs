using Platform;

namespace PellucorSDK;

/// <summary>Lets one template serve both orientations: its picture stands above the content of a tall page, and beside that of a wide one.</summary>
public sealed class PageLayout : Component, IResized
{
    public required UiRect Column { get; init; }
    public required SceneObject PictureBeside { get; init; }
    public required SceneObject? PictureAbove { get; init; }

    public void OnResized()
    {
        var size = ((UiRect)Transform).Size;
        var isWide = size.X > size.Y;
        PictureBeside.Active = isWide;
        PictureAbove?.Active = !isWide;
        Column.Fill(isWide ? 720 : 56, 36, isWide ? 90 : 56, 48);
    }

    protected override void OnEnabled() => OnResized();
}
