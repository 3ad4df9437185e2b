using System.Numerics;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Platform;
using Platform.Effects;
using Platform.Rooms;
using static Game.Worlds.ViewTemplates.ViewTemplate;

namespace Game.Worlds.ViewTemplates;

/// <summary>
/// The stage on which a boss is introduced, with the boss at its origin: a small room of its chapter, seen from low down, before a painted
/// sky that hides where the ground ends.
/// </summary>
static class BossIntroTemplates
{
    const int StageWidth = 11, StageDepth = 15, BossDepth = 8;
    const float SkyDistance = 18.5f;

    public static ResourceReference<BossBackComponent> Backdrop(string style) => new(Register($"BossIntros/{style}", () => Build(RoomStyle.Standard[style])));

    /// <summary>It plays while the battle stands still.</summary>
    public static SceneObjectResourceReference Effect(string name) => new(Register($"BossIntros/{name}", () =>
    {
        var effect = EffectBook.Standard.Make(name).Get<Effect>()!;
        effect.RealTime = true;
        return effect;
    }));

    static BossBackComponent Build(RoomStyle style)
    {
        var root = new SceneObject("Backdrop") { Active = false }.Transform;
        var room = root.AddChild("Room", new Vector3(-StageWidth / 2f, 0, -BossDepth)).Object.Add(
            new Room { Style = style, Width = StageWidth, Height = StageDepth });
        var gate = style.MakeGate();
        gate.RealTime = true;
        room.Transform.AddChild(gate.Transform);
        gate.Transform.LocalPosition = room.Exit;

        var sky = root.AddEffect($"sky-{style.Name}");
        sky.Transform.LocalPosition = new Vector3(0, 0, SkyDistance);
        sky.Get<Effect>()!.RealTime = true;

        var plate = root.AddPlate("Name", new Vector3(0, 0.3f, -3.85f), 1000, 230);
        plate.Parent!.LocalEuler = new Vector3(13, 0, 0);
        plate.LocalScale = new Vector3(0.003f);
        plate.AddPicture("battle/boss-banner").Fill();
        plate.AddIcon("mark/skull", 500, -22, 130);
        var name = plate.AddText("", Theme.Giant with { Size = 112, Outline = 9 }).Fill(130, 36, 130, 52);
        return root.Object.Add(new BossBackComponent { TextName = name, Banner = plate.Parent });
    }
}
