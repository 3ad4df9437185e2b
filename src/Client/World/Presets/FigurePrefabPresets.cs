using Game.Worlds.ViewTemplates;
using Kalvo.Engine.Descriptions.Pets;
using Platform;

namespace Game.UI.Presets;

/// <summary>Templates of figures by a name, each loaded without holding up the frame. Of two entries with one name the first counts.</summary>
public abstract class FigurePrefabPreset : IPrefabPreset<string>
{
    public StringPrefab[] Prefabs { get; init; } = [];

    public bool Contains(string key) => Find(key) != null;

    public Task<SceneObject?> GetPrefab(string key, CancellationToken token)
    {
        if (Find(key) is { } entry)
            return entry.Prefab.LoadAsync(token);

        Log.Write(LogType.Warning, $"{GetType().Name}: prefab {key} not found");
        return Task.FromResult<SceneObject?>(null);
    }

    StringPrefab? Find(string key) => Array.Find(Prefabs, entry => entry.Type == key);

    public sealed record StringPrefab(string Type, SceneObjectResourceReference Prefab);
}

/// <summary>The enemies whose views are not among the built-in resources, by their view's name.</summary>
public sealed class EnemiesPrefabPreset : FigurePrefabPreset;

/// <summary>The pets, by the name of their type.</summary>
public sealed class PetPrefabPreset : FigurePrefabPreset
{
    public static PetPrefabPreset Standard() => new()
    {
        Prefabs = [.. Enum.GetValues<PetType>().Where(type => type != PetType.Undefined).Select(type => type.ToString()).Select(Puffowl)],
    };

    static StringPrefab Puffowl(string type) => new(type, new(EnemyTemplates.RegisterPet($"Characters/Pets/{type}", $"puffowl-{type.ToLowerInvariant()}")));
}
