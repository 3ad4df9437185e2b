using System.Numerics;
using Platform;
using Platform.Effects;
using Platform.Rooms;

namespace Visual.Scenes;

/// <summary>A room of a chapter with its gate and its air. In its drawing the far row comes first.</summary>
static class ChapterRoom
{
    /// <summary>Gives the gate's animator.</summary>
    public static Animator Add(string chapter, string drawing, int seed)
    {
        var style = RoomStyle.Standard[chapter];
        var room = new SceneObject("Room").Add(new Room { Style = style, Seed = seed });
        room.Draw(drawing);

        var air = EffectBook.Standard.Play(style.Air, new Vector3(room.Width / 2f, 0, room.Height / 2f));
        var drifting = new List<Particles>();
        air.Object.GetAll(drifting, Find.Children);
        foreach (var particles in drifting)
            particles.ShapeScale = new Vector3(room.Width, 1, room.Height);
        new SceneObject("Lamps").Add(new LampEffects(room));

        var gate = style.MakeGate();
        gate.Transform.Position = room.Exit;
        return gate;
    }

    /// <summary>The middles of the cells of a drawing that hold a letter.</summary>
    public static List<Vector3> Places(string drawing, char letter) =>
        [.. drawing.ReplaceLineEndings("\n").Split('\n').Reverse()
            .SelectMany((row, z) => row.Index().Where(cell => cell.Item == letter).Select(cell => new Vector3(cell.Index + 0.5f, 0, z + 0.5f)))];
}
