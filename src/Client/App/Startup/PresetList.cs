using Game.Presets;
using Game.UI.Presets;

namespace Game;

/// <summary>The tables of icons, templates and colours that are bound under their types before the first screen.</summary>
static class PresetList
{
    public static Preset[] All(ResourcesPath paths) =>
    [
        Preset.Of(paths.LoadingScreenIconsPreset, LoadingScreenIconsPreset.Standard),
        Preset.Of(paths.RawObjectsPreset, () => new RawObjectsPreset()),
        Preset.Of(paths.SpineAnimationPrefabPreset, () => new SpineAnimationPrefabPreset()),
        Preset.Of(paths.EnemiesPresetPath, () => new EnemiesPrefabPreset()),
        Preset.Of(paths.PetPrefabPresetPath, PetPrefabPreset.Standard),
        Preset.Of(paths.WeaknessEffectsPresetPresetPath, WeaknessEffectsPreset.Standard),
        Preset.Of(paths.TextActorColorsPreset, TextActorColorsPreset.Standard),
        Preset.Of(paths.WorldLootObjectPresetPath, WorldLootObjectPreset.Standard),
        Preset.Of(paths.MiscWorldEffectsPreset, MiscWorldEffectsPreset.Standard),
        Preset.Of(paths.TrajectoryLinesPresetPath, TrajectoryLinesPreset.Standard),
        Preset.Of(paths.VFXPreset, VFXPreset.Standard),
        Preset.Of(paths.InGameColorPreset, InGameColorPreset.Standard),
        Preset.Of(paths.CircleAbilityEffectsPresetPath, CircleAbilityEffectsPreset.Standard),
        Preset.Of(paths.PetPresetPath, () => new PetPreset()),
        Preset.Of(paths.BossIntroPreset, BossIntroPreset.Standard),
    ];
}
