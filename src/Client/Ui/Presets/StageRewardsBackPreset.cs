using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Presets;

/// <summary>The picture of each chapter in the list of the campaign's rewards.</summary>
public sealed class StageRewardsBackPreset
{
    public List<EnumImage> Images { get; init; } = [];

    public static StageRewardsBackPreset Standard() => new()
    {
        Images = [.. MapLayout.Chapters.Select((_, index) => (ChapterId)(index + 1)).Select(chapter => new EnumImage(Locations.PictureOf(chapter), chapter))],
    };

    public Sprite? GetSprite(ChapterId chapter) => Images.Find(image => image.ChapterId == chapter)?.Sprite;

    public sealed record EnumImage(Sprite? Sprite, ChapterId ChapterId);
}
