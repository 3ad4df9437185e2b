using Game.Presets;
using Game.Worlds.Components;
using Platform;
using static Game.Worlds.ViewTemplates.ViewTemplate;

namespace Game.Worlds.ViewTemplates;

static class LootTemplates
{
    const float PreciousSize = 1.7f;

    public static WorldLootReference Plain(string model, float size) => Of(model, size, isLit: false);

    /// <summary>Rare loot, which is larger and lit.</summary>
    public static WorldLootReference Precious(string model) => Of(model, PreciousSize, isLit: true);

    static WorldLootReference Of(string model, float size, bool isLit) => new(RegisterPooled($"Loot/{model}", () =>
    {
        var root = new SceneObject(model);
        return root.Add(new WorldLootComponent
        {
            RotateTransform = root.Transform.AddModel(model, size).Transform,
            BackLight = isLit ? root.Transform.AddEffect("loot-light", isActive: false) : null,
        });
    }));
}
