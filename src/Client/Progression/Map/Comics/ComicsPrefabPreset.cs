using AsyncBundles;
using Game.UI.Comics;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

/// <summary>The comics of the chapters, which carry on the story of the first start. They lie in the bundle "chapter-comics".</summary>
public sealed class ComicsPrefabPreset
{
    readonly Dictionary<ChapterId, Action<ComicPanel>[]> comics = new()
    {
        [ChapterId.Chapter1] = LanternwoodComic.Panels,
        [ChapterId.Chapter2] = GardensComic.Panels,
        [ChapterId.Chapter3] = VaultsComic.Panels,
    };

    public static ComicsPrefabPreset Standard()
    {
        var preset = new ComicsPrefabPreset();
        foreach (var (chapter, panels) in preset.comics)
            Templates.Register(PathOf(chapter), assets => Comic.Build(assets, layer: null, panels));
        return preset;
    }

    public bool Contains(ChapterId chapter) => comics.ContainsKey(chapter);

    /// <summary>Holds the comic's template for the lifetime. Calls back with none for a chapter without one, and when it can't be loaded.</summary>
    public void GetPrefab(ChapterId chapter, Lifetime lifetime, Action<SceneObject?> loaded)
    {
        if (Contains(chapter))
            new SceneObjectReference(PathOf(chapter)).Load(lifetime, loaded);
        else
            loaded(null);
    }

    static string PathOf(ChapterId chapter) => $"Comics/{chapter}";
}
