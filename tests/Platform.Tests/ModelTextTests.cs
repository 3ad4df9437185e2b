/*
 * Checks how lines of model text become meshes, paint, bones and clips, and how mistakes in them
 * are reported. Read puts a test's lines behind a fixed head into the one ModelBook and hands back
 * the model "thing". Meshes are then judged by geometry, and movement by a Figure, which is shown
 * a clip at some time and then settled before its Skin is read. A book may read the same name
 * again, which replaces what stood there.
 */
using System.Numerics;
using Platform.Models;

namespace Platform.Tests;

/// <summary>What the lines of a model's text come to.</summary>
public class ModelTextTests : Trial
{
    const string Materials = "material gold #FFF2A6 #FFC835 #EA8617 #74320F\nmaterial ink #201637\n";

    readonly ModelBook book = new();

    /// <summary>
    /// The volumes follow from the usual formulas. The pair of balls is 2 * 4/3 * pi * .3 * .2 * .4
    /// = 0.201, and the tube is a cylinder of 0.126 with two round ends that make up 0.034
    /// together.
    /// </summary>
    [Theory]
    [InlineData("gold | root ball .5 1 0 .3 .2 .4 pair", 0.201f)]
    [InlineData("gold | root box 0 0 0 1 .5 .4 .1 turn=10,20,30", 0.185f)]
    [InlineData("gold | root ring 0 0 0 .5 .1", 0.0987f)]
    [InlineData("gold | root lathe 0 0 0 .5 0 0 1", 0.262f)]
    [InlineData("gold | root tube .2 .2 0 0 0 0 1 0", 0.159f)]
    [InlineData("gold | root cone .2 0 0 0 0 1 0 0 pair", 0.0838f)]
    [InlineData("gold | root plate 0 0 0 .3 0 1 1 0 0 -1 half", 0.2f)]
    [InlineData("gold | root pad 0 0 0 .4 0 .5 .5 0 0 -.5 half", 0.209f)]
    [InlineData("gold melt=.05 | root ball .6 0 0 .4 pair", 0.536f)]
    public void A_shape_is_closed_faces_outwards_and_has_its_volume(string line, float volume)
    {
        var part = Assert.Single(Read(line).MeshFor(400).Parts);
        var faces = part.Triangles.Select(one => (A: part.Vertices[one.A], B: part.Vertices[one.B].Position, C: part.Vertices[one.C].Position)).ToList();
        // Each cross product points away from the face as its corners wind, with twice the face's
        // area as length.
        var areas = faces.ConvertAll(face => Vector3.Cross(face.B - face.A.Position, face.C - face.A.Position));
        // Over a closed surface these vectors cancel out, so a hole or a face turned round would
        // leave a remainder.
        Assert.InRange(areas.Aggregate(Vector3.Add).Length(), 0, 1e-4f);
        // Sums the signed volumes of the tetrahedra between the origin and each face, a sixth of
        // the triple product. The sum is positive only when the faces look outwards, and flat
        // faces inside a round shape lose a little, hence the range around 1.
        Assert.InRange(faces.Zip(areas).Sum(one => Vector3.Dot(one.First.A.Position, one.Second)) / 6 / volume, 0.95f, 1.03f);
        // The stored normal must lie on the same side as the winding.
        Assert.All(faces.Zip(areas), one => Assert.True(Vector3.Dot(one.First.A.Normal, one.Second) > 0));
        Assert.NotEmpty(part.Edges);
    }

    [Fact]
    public void A_mesh_is_as_fine_as_the_picture_needs()
    {
        var model = Read("gold | root ball 0 0 0 .4");
        Assert.All([25, 50, 200, 800], (int pixels) =>
        {
            var part = model.MeshFor(pixels).Parts[0];
            // The middle of a straight edge lies below the ball's surface, and the deepest one
            // shows how coarse the mesh is.
            var deepest = part.Triangles.Min(one => ((part.Vertices[one.A].Position + part.Vertices[one.B].Position) / 2).Length());
            // Times the pixels per unit, the gap must stay between 0.1 and 0.8 of a pixel: more
            // would show, less would waste triangles.
            Assert.InRange((0.4f - deepest) * pixels, 0.1f, 0.8f);
        });
    }

    [Fact]
    public void Paint_lies_on_the_skin_moves_with_it_and_shows_by_mood()
    {
        var model = Read(
            "bone head root 0 1 0", "gold | head ball 0 1 0 .5", "sheet 0 1 0 turn=-90,0,0",
            "ink unless=hurt | spot .2 0 .1 pair", "ink when=hurt | stroke .02 .02 -.9 0 .9 0",
            "clip Damage 1", "  mood | .2 hurt | .6 calm");
        // Part 0 is the gold ball; the two paints follow in the order of their lines.
        var (eyes, scar) = (model.Mesh.Parts[1], model.Mesh.Parts[2]);
        Assert.All([.. eyes.Vertices, .. scar.Vertices], (MeshVertex corner) =>
        {
            // The ball's centre is (0, 1, 0) and its radius 0.5. Corners may sink a little because
            // the skin below is made of flat faces.
            Assert.InRange((corner.Position - Vector3.UnitY).Length(), 0.48f, 0.501f);
            Assert.Equal(1, corner.Bone);
        });
        // The sheet is turned by -90 degrees about x, which brings its front to the top of the
        // ball.
        Assert.All(eyes.Vertices, corner => Assert.True(corner.Position.Y > 1.35f));
        var across = eyes.Vertices.Select(corner => MathF.Round(corner.Position.X, 2)).ToList();
        // A spot of radius 0.1 at 0.2 reaches out to 0.3, and "pair" mirrors it.
        Assert.Equal((-0.3f, 0.3f), (across.Min(), across.Max()));

        var figure = new Figure(model);
        // The mood is calm before the first key at .2, hurt until .6 and calm again after. Single
        // also proves that just one of the paints shows at each time.
        Assert.Equal([eyes, scar, eyes], ((float[])[0, 0.3f, 0.7f]).Select(time =>
        {
            figure.Show(model.Clips[0], time, 0);
            return model.Mesh.Parts.Single(part => part.Style.IsPaint && part.Style.Moods.HasFlag(figure.Mood));
        }));
    }

    [Fact]
    public void A_figure_moves_its_skin_and_carries_what_it_holds()
    {
        book.Read("figures.txt", """
            material gold #FFF2A6 #FFC835 #EA8617 #74320F
            model post
              bone root 0 0 0
              bone arm root .5 1 0 pair
              gold | arm box .5 1 0 .2 .2 .2
              clip Wave 1
                arm turn | 0 0 0 0 | 1 line 0 0 90
                at .5 Greet
                mark .75 PrepareToAttack
            model stick from=post size=2
            """);
        var post = new SceneObject("post").Add(new ModelRenderer { Model = book.Find("stick") });
        var model = post.Model!;
        // Three bones, since "pair" makes two arms besides the root.
        Assert.Equal((2f, 3), (model.Size, model.Bones.Length));
        // The box spans 0.4 to 0.6, so the mesh keeps its written measure; the size of 2 is not
        // worked into it.
        Assert.Equal([-0.6f, 0.6f], new[] { model.Mesh.Lower.X, model.Mesh.Upper.X }, (a, b) => MathF.Abs(a - b) < 0.01f);
        // A mark is listed among the events too, but without a method to call.
        Assert.Equal(["Greet", ""], model.Movements[0].Events.Select(said => said.Method));

        var held = new SceneObject("held");
        held.Transform.SetParent(post.Transform, keepWorld: false);
        held.Transform.LocalPosition = new(1, 0, 0);
        var thing = held.Add(new ModelRenderer { Model = book.Find("post"), CarriedBy = "armR" });
        post.Show(model.Clips[0], 1);
        // The joint is at (.5, 1, 0) * 2 = (1, 2, 0). The held offset of 1 is doubled and turned
        // by 90 degrees into (0, 2, 0), which gives (1, 4, 0).
        post.Figure!.Settle(0, post.Place);
        // The arm's joint is twice as far as written, and what points right from it now points up.
        Assert.True((thing.Place.Translation - new Vector3(1, 4, 0)).Length() < 0.01f, thing.Place.Translation.ToString());
    }

    [Fact]
    public void A_pad_whose_middle_does_not_see_all_of_it_has_no_folds()
    {
        var wing = Read("gold | root pad 0 0 0 .05 0 .02 ! .24 .44 ! .7 .3 ! .56 .17 .58 -.04 ! .42 0 .33 -.17 ! .2 -.08 .04 -.16 !").MeshFor(400).Parts[0];
        Assert.All(wing.Triangles, one =>
        {
            var (a, b, c) = (wing.Vertices[one.A].Position, wing.Vertices[one.B].Position, wing.Vertices[one.C].Position);
            // A triangle on the front half must look to the front and one on the back half to the
            // back. A fold would turn one over and make the product negative; the sum of the
            // corners serves as their middle, as only its sign matters.
            Assert.True(Vector3.Cross(b - a, c - a).Z * (a + b + c).Z >= 0);
        });
    }

    [Fact]
    public void A_clip_that_begins_anew_glides_back_to_its_start()
    {
        var model = Read("clip Attack 1", "  root move | 0 0 | 1 line 0 1 0");
        var figure = new Figure(model);
        // The clip jumps from 0.8 back to 0, but the figure gets there over six frames of 1/60
        // second. The order of the calls matters, since each result builds on the pose before.
        Assert.Equal([0.8f, 0.7f, 0.5f, 0.4f, 0.2f, 0.1f, 0], ((float[])[0.8f, 0, 0, 0, 0, 0, 0]).Select(time =>
        {
            figure.Show(model.Clips[0], time, 1 / 60f);
            figure.Settle(0, Matrix4x4.Identity);
            return MathF.Round(figure.Skin[0].Translation.Y, 1);
        }));
    }

    [Fact]
    public void A_loop_whose_keys_begin_late_has_no_jump_at_its_seam()
    {
        var clip = Read("clip Idle 1 loop", "  root move | .25 line 0 1 0 | .75 line 0 -1 0").Clips[0];
        // The way from the last key at .75 to the first at 1.25 runs across the seam. Time .9 is
        // 0.3 of it, -1 + 0.6 = -0.4, and 1.1 is 0.7 of it, 0.4.
        Assert.Equal([0, 1, -0.4f, 0.4f], ((float[])[0, 0.25f, 0.9f, 1.1f]).Select(time =>
        {
            BonePose[] pose = [BonePose.Rest];
            clip.Apply(time, pose);
            return MathF.Round(pose[0].Move.Y, 3);
        }));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(500)]
    public void A_loose_end_trails_behind_and_comes_to_rest_at_any_scale(float scale)
    {
        var figure = new Figure(Read("bone cape root 0 1 0 tip=0,-1,0"));
        // Moves the figure forward by 0.08 a frame, times the scale, so the motion looks the same
        // from within the model at either scale.
        for (var frame = 0; frame < 10; frame++)
            figure.Settle(1 / 60f, Matrix4x4.CreateTranslation(0, 0, frame * 0.08f) * Matrix4x4.CreateScale(scale));
        // At rest the tip is at the joint (0, 1, 0) plus (0, -1, 0), the origin. Where the skin
        // takes the origin is thus where the tip hangs, and a negative z is behind.
        Assert.InRange(Vector3.Transform(Vector3.Zero, figure.Skin[1]).Z, -0.7f, -0.05f);
        for (var frame = 0; frame < 180; frame++)
            figure.Settle(1 / 60f, Matrix4x4.CreateScale(scale));
        Assert.InRange(Vector3.Transform(Vector3.Zero, figure.Skin[1]).Length(), 0, 0.01f);
    }

    [Fact]
    public void A_text_that_is_read_again_replaces_figures_and_colours_and_piles_up_nothing()
    {
        Read("gold>ink | root ball 0 0 0 1");
        book.Read("kinds.txt", "model large from=thing size=2");
        var rows = book.Palette.Rows.Count;

        book.Read("figures.txt", "material gold #FF0000\nmodel thing\n  bone root 0 0 0\n  gold>ink | root ball 0 0 0 3");
        // "large" was read only once, from "thing", yet must show the new ball of radius 3. The
        // palette keeps its number of rows, with the gold row now red.
        var mesh = book.Find("large")!.Mesh;
        Assert.Equal((3, rows), (mesh.Upper.Y, book.Palette.Rows.Count));
        Assert.Equal(Vector3.UnitX, book.Palette.Rows[mesh.Parts[0].Style.Tone].Base);
    }

    [Theory]
    [InlineData("bone arm root 0 0", "line 5: the bone's place is missing")]
    [InlineData("bone arm hand 0 0 0", "line 5: there is no bone 'hand'")]
    [InlineData("gold | root blob 0 0 0 1", "line 5: 'blob' is no shape")]
    [InlineData("goold | root ball 0 0 0 1", "line 5: there is no material 'goold'")]
    [InlineData("gold | root ball 0 0 0 1 trun=1,2,3", "line 5: there is no option 'trun' here")]
    [InlineData("gold melt=.1 | root plate 0 0 0 1 0 0 1 0 1 1", "line 5: a plate cannot melt")]
    [InlineData("clip Idle 1\n    root turn | .5 0 0 0 | .2 0 0 0", "line 6: each key must come later than the one before")]
    [InlineData("use nobody | root", "line 5: there is no model 'nobody'")]
    [InlineData("use thing | root", "line 5: 'thing' is made of itself")]
    [InlineData("gold | root ball 0 0 0 0", "line 5: the radius must be above 0")]
    [InlineData("gold | root tube .1 .1 0 0 0 0 1", "line 5: each point of this shape has 3 numbers")]
    [InlineData("gold | root tube .1 .1 0 1 0 0 1 0", "line 5: the same point stands twice")]
    [InlineData("gold when=sad | root ball 0 0 0 1", "line 5: 'sad' is none of calm, blink")]
    [InlineData("gold | root ball 0 0 0 1\n  | spot 0 0 1", "line 6: this shape begins a part and needs a material")]
    [InlineData("gold | root ball 0 0 0 1\n  ink | spot 5 0 1", "line 6: this paint misses the part above it")]
    [InlineData("clip Idle 1\n    root turn | 0 0 | 2 0", "line 6: a moment lies outside the clip")]
    [InlineData("clip Idle 1\n    root turn | 0 soft 0", "line 6: 'soft' is none of smooth")]
    [InlineData("stamp eye glod=ink | 0 0 1", "line 5: there is no material 'glod'")]
    public void A_mistake_is_answered_with_its_place_and_spoils_nothing(string lines, string fault)
    {
        Assert.StartsWith($"figures.txt, {fault}", Assert.Throws<ContentFault>(() => Read(lines)).Message);
        // The same book must still take a good text after the fault.
        Assert.NotEmpty(Read("gold | root ball 0 0 0 1").Mesh.Parts);
    }

    /// <summary>
    /// Indents each line by two spaces to put it under the model. A line break inside one string is
    /// not indented here, so such strings bring their own four spaces.
    /// </summary>
    Model Read(params string[] lines)
    {
        book.Read("figures.txt", $"{Materials}model thing\n  bone root 0 0 0\n  {string.Join("\n  ", lines)}");
        return book.Find("thing")!;
    }
}
