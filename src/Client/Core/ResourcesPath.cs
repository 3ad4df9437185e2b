using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.Core;

/// <summary>The names of all resources that code asks for by a fixed name, and how those of a battle are put together.</summary>
public sealed class ResourcesPath
{
    public string FpsPrefab => "FPS";
    public string WorldPrefab => "World";
    public string DescriptionsPath => "KalvoDescriptions";
    public string ChaptersPath => "KalvoChapters";
    public string BundleDescriptionsPath => "BundleDescriptions";
    public string BundleHashDescriptionsPath => "BundleDescriptionsHash";

    // Files in which the game keeps data that it got from the server. All other names are those of built-in resources.
    public string ServerSettingsPath => Folders.Persistent + "/ServerGameSettings/GameSettings.json";
    public string GameDataPath => Folders.Persistent + "/GameData/GameData.json";

    public string BulletsPresetPath => "Presets/BulletsPreset";
    public string DamageTargetPresetPath => "Presets/DamageTargetPreset";
    public string CircleAbilityEffectsPresetPath => "Presets/CircleAbilityEffectsPreset";
    public string LoadingScreenIconsPreset => "Presets/LoadingScreenIconsPreset";
    public string UiTalentPresetPath => "Presets/TalentIconPreset";
    public string WeaponIconPresetPath => "Presets/WeaponIconPreset";
    public string EquipmentBackItemPreset => "Presets/EquipmentBackItemPreset";
    public string ArmorIconPresetPath => "Presets/ArmorIconPreset";
    public string TotemIconPresetPath => "Presets/TotemIconPreset";
    public string PetIconPresetPath => "Presets/PetIconPreset";
    public string MaterialIconPreset => "Presets/MaterialIconPreset";
    public string BankIconPreset => "Presets/BankIconPreset";
    public string FormsForFlagsPreset => "Presets/Clans/FormsForFlagsPreset";
    public string ArmorPlayerPrefabPresetPath => "Presets/ArmorPlayerPrefabPreset";
    public string EnemiesPresetPath => "Presets/EnemiesPrefabPreset";
    public string PetPrefabPresetPath => "Presets/PetPrefabPreset";
    public string PetPresetPath => "Presets/PetPreset";
    public string PreloaderPath => "Preloader";
    public string AdsPreloaderPath => "AdsPreloader";
    public string PrivacyPolicyPopupPath => "Prefabs/PrivacyPolicyPopup";
    public string IconsPreset => "IconsPreset";
    public string WeaknessEffectsPresetPresetPath => "Presets/WeaknessEffectsPreset";
    public string TextActorColorsPreset => "Presets/TextActorColorsPreset";
    public string WorldLootObjectPresetPath => "Presets/WorldLootObjectPreset";
    public string MiscWorldEffectsPreset => "Presets/MiscWorldEffectsPreset";
    public string RegionIconPreset => "Presets/RegionIconPreset";
    public string MapRegionEffectsPreset => "Presets/MapRegionEffectsPreset";
    public string ComicsPrefabPreset => "Presets/ComicsPrefabPreset";
    public string VFXPreset => "Presets/VFXPreset";
    public string InGameColorPreset => "Presets/InGameColorPreset";
    public string LineAttackComponent => "Characters/Targets/LineAttack";
    public string TutorialArrow => "Prefabs/Tutorial/Arrow";
    public string AbilitySkillsPresetPath => "Presets/PassiveAbilityPreset";
    public string NoEnoughSpacePopupPath => "Prefabs/NoSpacePopup";
    public string ClanLeagueIconsPreset => "Presets/ClanLeagueIconsPreset";
    public string StageRewardsBackPreset => "Presets/StageRewardsBackPreset";
    public string CompetitionTaskIconsPreset => "Presets/CompetitionTaskIconsPreset";
    public string RawObjectsPreset => "Presets/RawObjectsPreset";
    public string PointAttackPresetPath => "Presets/PointAttackPreset";
    public string SpineAnimationPrefabPreset => "Presets/SpineAnimationPrefabPreset";
    public string TrajectoryLinesPresetPath => "Presets/TrajectoryLinesPreset";
    public string CustomRenderTextureQualitySettings => "Presets/RenderTextureQualityPresets/CustomRenderTextureQualitySettings";
    public string BossIntroPreset => "Presets/BossIntroPreset";
    public string EnemiesResourcesPath => "Characters/Enemies";
    public string AvatarsPresetPath => "Presets/AvatarsPreset";

    /// <summary>The look of a mission; it may borrow that of another chapter.</summary>
    public string GetChapterPreset(MissionDescription mission) => $"Presets/Chapters/{mission.GetView()}_{mission.Type}";

    public string GetPlayerPreset(ArmorType armor) => "Characters/Hero/PRF_Hero_" + armor;

    public string GetLevel(MissionDescription mission, ChapterStepCategory category, int level) =>
        $"{mission.ChapterId}/{mission.MissionId}/{category}/{level}";

    public string GetEnemy(string name) => $"{EnemiesResourcesPath}/{name}";
}
