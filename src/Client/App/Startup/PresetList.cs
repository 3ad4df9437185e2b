using Game.UI.Presets;

namespace Game;

/// <summary>The tables of icons, templates and colours that are bound under their types before the first screen.</summary>
static class PresetList
{
    public static Preset[] All(ResourcesPath paths) =>
    [
        Preset.Of(paths.LoadingScreenIconsPreset, LoadingScreenIconsPreset.Standard),
    ];
}
