using Game.Social;

namespace Game.UI.Presets;

public enum RawObjectType { ItemRarityBackEffect = 0, ClanFlag = 1 }

/// <summary>The templates of the previews that screens share.</summary>
public sealed class RawObjectsPreset
{
    public sealed record RawObjectPrefab(RawObjectType Kind, RawImageObjectHelper Object);

    public List<RawObjectPrefab> Prefabs { get; } = [];

    public static RawObjectsPreset Standard() => new() { Prefabs = { new(RawObjectType.ClanFlag, CurrentFlagComponent.Template()) } };

    public RawImageObjectHelper? GetPrefab(RawObjectType kind) => Prefabs.Find(entry => entry.Kind == kind)?.Object;
}
