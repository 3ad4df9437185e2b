using Game.Worlds.Components;
using Game.Worlds.ViewTemplates;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Presets;

/// <summary>The backdrop and the effects with which the bosses of each chapter are introduced.</summary>
public sealed class BossIntroPreset
{
    public SceneObjectResourceReference? DefaultBeginVFXPrefab { get; init; }
    public SceneObjectResourceReference? DefaultEndVFXPrefab { get; init; }
    public BossIntroPrefabData[] Prefabs { get; init; } = [];

    public static BossIntroPreset Standard() => new()
    {
        DefaultBeginVFXPrefab = BossIntroTemplates.Effect("boss-intro"),
        DefaultEndVFXPrefab = BossIntroTemplates.Effect("boss-outro"),
        Prefabs = [.. WorldResources.RoomStyles.Select(chapter => new BossIntroPrefabData(chapter.Key, BossIntroTemplates.Backdrop(chapter.Value)))],
    };

    /// <summary>The chapter's entry, with the default effects where it has none of its own.</summary>
    public BossIntroPrefabData? GetPrefab(ChapterId chapter)
    {
        var data = Array.Find(Prefabs, entry => entry.ChapterId == chapter);
        data?.BeginVFXPrefab ??= DefaultBeginVFXPrefab?.Asset;
        data?.EndVFXPrefab ??= DefaultEndVFXPrefab?.Asset;
        return data;
    }
}

public sealed class BossIntroPrefabData(ChapterId chapterId, ResourceReference<BossBackComponent>? back)
{
    public ChapterId ChapterId => chapterId;
    public BossBackComponent? BackPrefab => back?.Asset;
    public SceneObject? BeginVFXPrefab { get; set; }
    public SceneObject? EndVFXPrefab { get; set; }
}
