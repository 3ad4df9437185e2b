using System.Numerics;
using Platform;
using Platform.Effects;
using Platform.Rooms;

namespace Visual.Scenes;

/// <summary>What materials can make of a figure: hit, frozen, burning and the rest.</summary>
sealed class States : VisualScene
{
    static readonly (string Name, string? Effect, Action<Material> Set)[] states =
    [
        ("plain", null, _ => { }),
        ("hit", "hit", m => { m.Set("_RimColor", Colour.White); m.Set("_RimScale", 0.62f); }),
        ("frozen", "frozen", m => m.Set("_Frozen", 1)),
        ("burning", "burning", m => m.Set("_Burning", 1)),
        ("poisoned", "poisoned", m => m.Set("_Poisoned", 1)),
        ("shielded", "shield", m => m.Set("_Shield", -2)),
        ("grey", null, m => m.Set("_EffectAmount", 1)),
        ("tinted", null, m => m.Set("_Color", Colour.Parse("#FFB080"))),
        ("dissolving", null, m => m.Set("_Dissolve", 0.5f)),
        ("transparent", null, m => m.Set("_Color", Colour.White.Fade(0.45f))),
    ];

    public override void Build()
    {
        Stage.BattleCamera(4);
        new SceneObject("Room").Add(new Room { Style = RoomStyle.Standard["meadow"], Height = 18 });
        for (var i = 0; i < states.Length; i++)
            for (var figure = 0; figure < 2; figure++)
            {
                var at = new Vector3(1.2f + i % 4 * 2.7f + figure * 1.2f, 0, 3 + i / 4 * 3.4f);
                var renderer = Stage.Add(figure == 0 ? "plumdrop" : "archer", "Idle", at, 180);
                states[i].Set(renderer.Material);
                if (states[i].Effect is { } effect)
                    EffectBook.Standard.Make(effect).Transform.Position = at;
                if (figure == 0)
                    AddName(states[i].Name, at);
            }
    }

    static void AddName(string name, Vector3 at)
    {
        var label = UiRect.New(name);
        (label.Position, label.Euler, label.LocalScale) = (at + new Vector3(0.6f, 0.05f, -0.9f), new Vector3(55, 0, 0), new Vector3(0.011f));
        label.SizeDelta = new Vector2(200, 40);
        label.Object.Add(new Label { Text = name, Style = new TextStyle(FontWeight.Bold, 30, Colour.White, Colour.White, 4, Colour.Parse("#1C1338")) });
    }
}
