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
        Images = [.. MapLayout.Chapters.Select(island => new EnumImage($"location/{(int)island.Chapter}", island.Chapter))],
    };

    public Sprite? GetSprite(ChapterId chapter) => Images.Find(image => image.ChapterId == chapter)?.Sprite;

    /// <param name="Name">The sprite's. It is looked up late, since its bundle comes after the presets.</param>
    public sealed record EnumImage(string Name, ChapterId ChapterId)
    {
        public Sprite Sprite => Sprite.Of(Name);
    }
}
