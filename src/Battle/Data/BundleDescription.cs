using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Utils.Converters;

namespace Kalvo.Engine.Descriptions;

/// <summary>All data of the game: what the game-data bundle holds.</summary>
[Serializable]
public sealed class BundleDescription
{
    public KalvoDescriptions KalvoDescriptions = null!;
    public ChaptersDescriptions ChaptersDescriptions = null!;

    /// <summary>In the bundle, the pack follows the JSON and is no part of it.</summary>
    [NonSerialized] public LevelDescriptionPack LevelPack = null!;
}
