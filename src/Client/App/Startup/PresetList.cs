using Game.Presets;
using Game.Social;
using Game.UI.Map;
using Game.UI.Presets;
using Game.UI.Views;

namespace Game;

/// <summary>The tables of icons, templates and colours that are bound under their types before the first screen.</summary>
static class PresetList
{
    public static Preset[] All(ResourcesPath paths) =>
    [
        Preset.Of(paths.BankIconPreset, BankIconPreset.Standard),
        Preset.Of(paths.UiTalentPresetPath, TalentIconPreset.Standard),
        Preset.Of(paths.WeaponIconPresetPath, WeaponIconPreset.Standard),
        Preset.Of(paths.ArmorIconPresetPath, ArmorIconPreset.Standard),
        Preset.Of(paths.TotemIconPresetPath, TotemIconPreset.Standard),
        Preset.Of(paths.PetIconPresetPath, PetIconPreset.Standard),
        Preset.Of(paths.MaterialIconPreset, MaterialIconPreset.Standard),
        Preset.Of(paths.FormsForFlagsPreset, FormsForFlagsPreset.Standard),
        Preset.Of(paths.RegionIconPreset, RegionIconPreset.Standard),
        Preset.Of(paths.LoadingScreenIconsPreset, LoadingScreenIconsPreset.Standard),
        Preset.Of(paths.AbilitySkillsPresetPath, AbilitySkillsPreset.Standard),
        Preset.Of(paths.ClanLeagueIconsPreset, ClanLeagueIconsPreset.Standard),
        Preset.Of(paths.CompetitionTaskIconsPreset, CompetitionTaskIconsPreset.Standard),
        Preset.Of(paths.ArmorPlayerPrefabPresetPath, () => new ArmorPlayerPrefabPreset()),
        Preset.Of(paths.RawObjectsPreset, RawObjectsPreset.Standard),
        Preset.Of(paths.SpineAnimationPrefabPreset, OfferBackgrounds.Preset),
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
        Preset.Of(paths.CustomRenderTextureQualitySettings, RenderTextureQualitySettings.Standard),
        Preset.Of(paths.BossIntroPreset, BossIntroPreset.Standard),
        Preset.Of(paths.StageRewardsBackPreset, StageRewardsBackPreset.Standard),
        Preset.Of(paths.MapRegionEffectsPreset, MapRegionEffectsPreset.Standard),
        Preset.Of(paths.ComicsPrefabPreset, ComicsPrefabPreset.Standard),
        Preset.Of(paths.AvatarsPresetPath, AvatarsPreset.Standard),
        Preset.Of("Presets/RarityColorPreset", RarityColorPreset.Standard),
    ];
}
