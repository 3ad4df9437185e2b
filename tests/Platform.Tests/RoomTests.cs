using System.Numerics;
using Platform.Models;
using Platform.Rooms;

namespace Platform.Tests;

public class RoomTests : Trial
{
    const int PixelsPerCell = 20;

    const string Small = """
        chapter small
          light
          air air-meadow
          land #00FF00
          bank #FF0000 #FF0000 #FF0000
          liquid #0000FF #0000FF #FFFFFF #FFFFFF
          floor #00FF00 #00FF00 meadow/lawn meadow/lawn
          path #00FF00 #00FF00 meadow/grit size=.1
          blocks meadow-block joint=meadow-joint
          gate meadow-gate
        """;

    /// <summary>Each place in one of three sizes.</summary>
    public static IEnumerable<object[]> Chapters => RoomStyle.Standard.Keys.Select((name, index) => new object[] { name, ((int[])[11, 15, 30])[index % 3] });

    static RoomStyle Read(string text)
    {
        var styles = new Dictionary<string, RoomStyle>();
        RoomStyle.Read("small.txt", text, styles);
        return styles["small"];
    }

    static Room NewRoom(RoomStyle style, int height = 15, int seed = 0) =>
        new SceneObject("Room").Add(new Room { Style = style, Height = height, Seed = seed });

    static byte[] PixelAt(RoomBuild build, float x, float z)
    {
        var (column, row) = ((int)((x - build.Painted.Left) * PixelsPerCell), (int)((build.Painted.Top - z) * PixelsPerCell));
        return build.Ground[((row * build.GroundWidth + column) * 4)..][..4];
    }

    [Theory]
    [MemberData(nameof(Chapters))]
    public void Whichever_way_cells_meet_each_shows_as_what_it_is(string chapter, int height)
    {
        var room = NewRoom(RoomStyle.Standard[chapter], height, seed: height);
        var random = new Random(height);
        var cells = (from x in Enumerable.Range(0, room.Width) from z in Enumerable.Range(0, height) select (x, z)).ToList();
        foreach (var (x, z) in cells)
            room[x, z] = (CellKind)random.Next(5);

        var build = new RoomBuild(room, PixelsPerCell);
        foreach (var (x, z) in cells)
        {
            var hasBlock = build.Props.Exists(prop => prop.Place.Translation == new Vector3(x + 0.5f, 0, z + 0.5f));
            // A leaf may float on a part of a cell.
            var wet = (from across in (float[])[0.25f, 0.5f, 0.75f] from up in (float[])[0.2f, 0.35f, 0.5f] select new Vector2(x + across, z + up))
                .Where(place => PixelAt(build, place.X, place.Y)[3] < 255).ToList();
            Assert.Equal((x, z, room[x, z] == CellKind.Wall, room[x, z] == CellKind.Water), (x, z, hasBlock, wet.Count > 0));
            Assert.All(wet, place => Assert.Contains(build.Waters, strip => strip.Contains(place)));
        }

        // The hero walks out over the four cells behind the far edge.
        var wayOut = new Rect(room.Exit.X - Room.ExitWidth / 2, height + 0.1f, Room.ExitWidth, 4);
        Assert.DoesNotContain(build.Props, prop => wayOut.Contains(new Vector2(prop.Place.M41, prop.Place.M43)));
    }

    [Fact]
    public void An_island_has_floor_and_a_pond_a_bank_on_its_far_side()
    {
        var room = NewRoom(Read(Small));
        room.Draw(".....\n.~~~.\n.~.~.\n.~~~.\n.....");
        var build = new RoomBuild(room, PixelsPerCell);
        Assert.Equal([0, 255, 0, 255], PixelAt(build, 2.4f, 2.6f));
        Assert.Equal([255, 0, 0, 255], PixelAt(build, 2.5f, 3.75f));
        Assert.Equal([0, 0, 255], PixelAt(build, 2.5f, 3.3f)[..3]);
    }

    [Theory]
    [InlineData(CellKind.Pit)]
    [InlineData(CellKind.Shunned)]
    public void The_path_finds_the_gap_in_a_wall(CellKind kind)
    {
        var room = NewRoom(Read(Small.Replace("path #00FF00", "path #FFFFFF")));
        for (var x = 3; x < room.Width; x++)
            room[x, 7] = kind;
        var build = new RoomBuild(room, PixelsPerCell);
        Assert.All((Vector2[])[new(5.5f, 0.1f), new(2.4f, 7.5f), new(5.5f, 14.9f)], place =>
            Assert.True(PixelAt(build, place.X, place.Y)[2] > 200, $"{place}"));
    }

    [Fact]
    public void The_seed_decides_where_things_lie()
    {
        var grounds = ((int[])[1, 1, 2]).Select(seed => new RoomBuild(NewRoom(RoomStyle.Standard["swamp"], seed: seed), PixelsPerCell).Ground).ToList();
        Assert.True(grounds[0].AsSpan().SequenceEqual(grounds[1]));
        Assert.False(grounds[0].AsSpan().SequenceEqual(grounds[2]));
    }

    [Fact]
    public void An_obstacle_fills_its_cell_as_long_as_it_is_there()
    {
        var room = NewRoom(Read(Small));
        var pond = new SceneObject("Pond");
        pond.Add(new RoomCell { Kind = CellKind.Water });
        pond.Transform.Position = new Vector3(3, 0, 4);
        Frames(1);
        Assert.Equal((CellKind.Water, CellKind.Floor), (room[3, 4], room[0, 0]));
        pond.Active = false;
        Assert.Equal(CellKind.Floor, room[3, 4]);
    }

    [Fact]
    public void Every_gate_opens_and_closes_by_its_animator()
    {
        foreach (var style in RoomStyle.Standard.Values)
        {
            var gate = style.MakeGate();
            var closed = PoseAfter(isOpened: false);
            Assert.NotEqual(closed, PoseAfter(isOpened: true));
            Assert.Equal(closed, PoseAfter(isOpened: false));

            Matrix4x4[] PoseAfter(bool isOpened)
            {
                gate.Set(RoomStyle.Opened, isOpened);
                Frames(90);
                var renderer = gate.Object.Get<ModelRenderer>()!;
                renderer.Figure!.Settle(1, renderer.Place);
                return [.. renderer.Figure.Skin];
            }
        }
    }

    [Theory]
    [InlineData("  gate meadow-gate", "", "line 1: this chapter has no line 'gate'")]
    [InlineData("gate meadow-gate", "gate meadow-tree", "line 10: the gate 'meadow-tree' has no clip 'Close'")]
    [InlineData("meadow-block", "meadow-block,meadow-blok", "line 9: there is no model 'meadow-blok'")]
    [InlineData("meadow/grit", "meadow/grid", "line 8: there is no sprite 'meadow/grid'")]
    [InlineData("air-meadow", "air-moon", "line 3: there is no effect 'air-moon'")]
    [InlineData("land #00FF00", "land #00FG00", "line 4: '#00FG00' is no colour")]
    [InlineData("  light", "  light\n  light", "line 3: there is a line 'light' already")]
    [InlineData("  light", "  light\n  row left meadow-tree", "line 3: 'left' is no")]
    [InlineData("  light", "  light\n  row side meadow-tree step=0", "line 3: 'step' is too small")]
    [InlineData("  light", "  lihgt", "line 2: 'lihgt' is none of light,")]
    public void A_mistake_is_answered_with_its_place(string text, string by, string fault) =>
        Assert.StartsWith($"small.txt, {fault}", Assert.Throws<ContentFault>(() => Read(Small.Replace(text, by))).Message);
}
