using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

/// <summary>The comics of the chapters.</summary>
public static class ComicsPrefabPreset
{
    public static bool Contains(ChapterId chapter) => Resources.BuiltIn.Load<SceneObject>(PathOf(chapter)) != null;

    /// <summary>None for a chapter without a comic, and when it can't be loaded.</summary>
    public static SceneObject? GetPrefab(ChapterId chapter) => Resources.BuiltIn.Load<SceneObject>(PathOf(chapter));

    static string PathOf(ChapterId chapter) => $"Comics/{chapter}";
}
