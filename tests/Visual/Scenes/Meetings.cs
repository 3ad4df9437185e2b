using System.Numerics;
using Platform.Effects;
using Platform.Rooms;

namespace Visual.Scenes;

/// <summary>
/// A deep room of each place in which cells meet in every way, as the camera sees it from its highest when the hero is near the gate,
/// which opens and closes.
/// </summary>
sealed class Meetings(string place) : VisualScene
{
    const string Drawing = """
        ##.......~~
        #..........
        ..###..~.~.
        ..#.#...~..
        ..###..~.~.
        ...........
        .~~~~..#.#.
        .~..~...#..
        .~#.~..#.#.
        .~~~~......
        ......ooo..
        ~#o...o.o.o
        ~#o...ooo.o
        ...........
        .##~~..o...
        .##~~...o..
        ...........
        ~~~~.~~~~~~
        ...........
        ...........
        ...........
        ...........
        """;

    public override string Name => $"Meetings-{place}";

    public override float PictureAt => 2;

    public override void Build()
    {
        var camera = Stage.BattleCamera(14).Transform;
        (camera.Position, camera.Euler) = (camera.Position with { Y = 21 }, new Vector3(64, 0, 0));
        var gate = ChapterRoom.Add(place, Drawing, seed: 8);
        var light = EffectBook.Standard.Make("way-out");
        light.Transform.Position = gate.Transform.Position;
        light.Active = false;
        gate.Object.Add(new Again(3, () => gate.Set(RoomStyle.Opened, light.Active = !light.Active), wait: 0.6f));
    }
}
