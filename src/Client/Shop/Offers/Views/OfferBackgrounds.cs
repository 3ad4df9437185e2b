using Game.UI.Presets;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The four moving pictures behind trigger offers: an island of a chapter under its sky.</summary>
static class OfferBackgrounds
{
    /// <param name="Plant">Stands on both sides of the island.</param>
    /// <param name="Guest">Hovers beside the treasure.</param>
    sealed record Setting(string[] Sky, string Cloud, string Plant, string Guest, string Treasure);

    static readonly Setting[] settings =
    [
        new(["#2F8FE8", "#7CD2FF", "#D9F6FF", "#6FB8F0"], "map/cloud", "map/tree", "cast/slime-amethyst", "pack/gold-3"),
        new(["#14395A", "#1E7A6E", "#8FDC9A", "#1B5A5C"], "dusk/cloud-near", "map/pine", "cast/morel", "pack/crystal-5"),
        new(["#5A1A4A", "#C8403C", "#FFC169", "#8E3C34"], "dusk/cloud-mid", "map/rock", "cast/blob-flame", "pack/crystal-6"),
        new(["#20235A", "#6A4CB4", "#F0A0C8", "#42248C"], "dusk/cloud-far", "map/tower", "cast/bat", "pack/crystal-4"),
    ];

    public static SpineAnimationPrefabPreset Preset()
    {
        var preset = new SpineAnimationPrefabPreset();
        foreach (var kind in Enum.GetValues<SpineAnimation>())
        {
            var path = $"Prefabs/OfferBackgrounds/{kind}";
            Templates.Register(path, _ => Build(settings[(int)kind]));
            preset.Prefabs.Add(new(kind, path));
        }

        return preset;
    }

    /// <summary>Levels take them in turn. The fifth chapter has that of the second, and later ones go on from there.</summary>
    public static SpineAnimation Of(TriggerOfferDescriptor offer)
    {
        var turn = offer.Type == TriggerType.LevelUp ? offer.UserLevel : offer.Chapter > settings.Length ? offer.Chapter : Math.Max(0, offer.Chapter - 1);
        return (SpineAnimation)(turn % settings.Length);
    }

    static SceneObject Build(Setting setting)
    {
        var root = UiRect.New("OfferBackground").Fill();
        root.AddSky((sky, _) => sky.Fill(setting.Sky));
        var stage = root.AddPart("Stage").Anchor(Alignment.Top, 0, 22, 1000, 800);
        stage.AddRays(Theme.Cream).CentreAt(500, 320, 1000);
        stage.AddProp(setting.Cloud, 130, 260, 300).Floats(30, 0, 9);
        stage.AddProp(setting.Cloud, 880, 330, 260).Floats(24, 0, 7);

        var island = stage.AddPart("Island").Fill().Floats(0, 7, 5);
        island.AddProp("map/island", 500, 760, 700);
        island.AddProp(setting.Plant, 270, 370, 130);
        island.AddProp(setting.Plant, 745, 380, 110);
        island.AddProp(setting.Treasure, 500, 430, 250);
        island.AddProp(setting.Guest, 670, 420, 110).Floats(0, 14, 1.6f);
        island.AddProp("cast/hero", 335, 430, 150);
        stage.AddProp(setting.Cloud, 90, 720, 420).Floats(26, 0, 8);
        stage.AddProp(setting.Cloud, 920, 680, 380).Floats(32, 0, 11);
        return root.Object;
    }
}
