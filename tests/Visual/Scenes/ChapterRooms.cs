using System.Numerics;
using Platform;
using Platform.Rooms;

namespace Visual.Scenes;

/// <summary>A room of each chapter with a fight staged in it.</summary>
abstract class ChapterRoom(string style, string[] monsters, string boss) : VisualScene
{
    const string Drawing = """
        ...........
        ...........
        .##.....##.
        .#.......#.
        ...........
        ...~~~.....
        ...~~~~....
        ...........
        ........#..
        ..#.....#..
        ..##.......
        ...........
        .......oo..
        ...........
        ...........
        ...........
        """;

    static readonly Vector2[] places = [new(2, 7.6f), new(5, 8), new(8, 7.2f), new(9.8f, 9), new(1.5f, 11), new(7.6f, 11.5f), new(4.2f, 11.8f), new(9, 12.6f)];

    public override void Build()
    {
        Stage.BattleCamera(4);
        var room = new SceneObject("Room").Add(new Room { Style = RoomStyle.Standard[style], Seed = 3 });
        room.Draw(Drawing);
        Stage.Add(room.Style!.Gate, "Close", new Vector3(5.5f, 0, 16.2f), 0, 0.4f);
        Stage.Add("archer", "AttackBowCircle", new Vector3(5.5f, 0, 4), -8, 0.3f);
        Stage.Add("puffowl-fire", "Idle", new Vector3(6.6f, 0.4f, 3.4f), -8);
        for (var i = 0; i < places.Length; i++)
            Stage.Add(monsters[i % monsters.Length], i % 3 == 0 ? "Run" : "Idle", new Vector3(places[i].X, 0, places[i].Y), 180 + (5.5f - places[i].X) * -6, i * 0.17f);
        Stage.Add(boss, "Idle", new Vector3(5.5f, 0, 14.2f), 180).Transform.LocalScale = new Vector3(0.85f);
    }
}

sealed class RoomMeadow() : ChapterRoom("meadow", ["plumdrop", "leapling", "spitbloom", "duskwing", "rattleshot", "mossfist", "plumling"], "kingdrop");

sealed class RoomSwamp() : ChapterRoom("swamp", ["shellback", "hexcap", "bogbelly", "wispcaller", "reedsnap", "wisp"], "mirematron");

sealed class RoomForge() : ChapterRoom("forge", ["cinderling", "ashhound", "bolthead", "glassgaze", "ironwarden", "spark"], "kilnheart");
