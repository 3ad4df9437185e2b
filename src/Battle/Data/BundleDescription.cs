using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Utils.Converters;

namespace Kalvo.Engine.Descriptions;

/// <summary>All data of the game: what the game-data bundle holds.</summary>
[Serializable]
public sealed class BundleDescription
{
    public KalvoDescriptions KalvoDescriptions = null!;
    public ChaptersDescriptions ChaptersDescriptions = null!;

    /// <summary>Stands behind the JSON in the bundle, not in it.</summary>
    [NonSerialized] public LevelDescriptionPack LevelPack = null!;
}
