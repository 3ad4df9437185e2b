using System.Numerics;
using Game.Presets;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Platform;
using static Game.Worlds.ViewTemplates.ViewTemplate;

namespace Game.Worlds.ViewTemplates;

/// <summary>The numbers and words that float over a battle.</summary>
static class TextTemplates
{
    /// <summary>Begins on the bar of a common monster and rises from there: farther up, nobody could tell whose number it is.</summary>
    const float ShiftY = 2;

    const int MostSigns = 11;

    /// <summary>Texts are drawn over all effects but those that warn.</summary>
    const int SortingOrder = 500;

    public static DamageTextEffectComponent Damage() => Load<DamageTextEffectComponent>("Texts/Damage", () =>
    {
        var root = new SceneObject("Damage");
        var row = root.Transform.AddChild("Digits");
        row.LocalEuler = FacingCamera;
        var digits = row.Object.Add(new DigitTextComponent
        {
            DigitsPreset = DigitSpritesPreset.Standard(),
            SpriteRenderers =
            [
                .. Enumerable.Range(0, MostSigns)
                    .Select(i => row.AddChild("Sign").Object.Add(new SpriteRenderer { SortingOrder = SortingOrder + i, IsInFront = true })),
            ],
            LetterSpacing = -0.03f,
        });
        root.SetLayer(WorldRoots.TextLayer, recursively: true);
        return root.Add(new DamageTextEffectComponent { Text = digits, ShiftY = ShiftY });
    });

    public static TextEffectComponent Message() => Load<TextEffectComponent>("Texts/Message", () =>
    {
        var root = new SceneObject("Message");
        var label = root.Transform.AddPlate("Text", Vector3.Zero, 700, 100).AddText("", Theme.Damage with { Bottom = Colour.White }).Fill();
        root.SetLayer(WorldRoots.TextLayer, recursively: true);
        return root.Add(new TextEffectComponent { Text = label, ShiftY = ShiftY });
    });

    static T Load<T>(string path, Func<T> build) where T : MonoPoolItem => Resources.BuiltIn.Need<T>(RegisterPooled(path, build));
}
