using System.Numerics;
using Platform.Models;

namespace Platform.Tests;

/// <summary>The figures that come with the game have what the battle's views ask of them.</summary>
public class CastTests : Trial
{
    const string Blow = "PrepareToAttack";

    const string Bosses = "kingdrop cinderclaw mirematron kilnheart";

    /// <summary>The content builder checks the clips of enemies.</summary>
    [Theory]
    [InlineData("Idle PrepareRunThrow PrepareRunBow RunThrow RunBow Damage Death Appear Revive Weapon Clothes")]
    [InlineData("AttackBowBegin! AttackBowCircle! AttackThrowBegin! AttackThrowCircle!")]
    public void Heroes_have_their_clips_and_the_battle_can_time_those_with_an_exclamation_mark(string clips)
    {
        foreach (var model in Find("hero hero-light hero-magic hero-heavy hero-flee companion"))
            foreach (var clip in clips.Split(' '))
            {
                var name = clip.TrimEnd('!');
                // A view takes the first clip whose name ends like the trigger.
                Assert.Equal((model.Name, name), (model.Name, model.Movements.FirstOrDefault(first => first.Name.EndsWith(name))?.Name));
                Assert.Equal((model.Name, name, clip.EndsWith('!')), (model.Name, name, model.Plan[name]!.SpeedFrom == Blow));
            }
    }

    [Fact]
    public void Every_model_can_be_built_from_the_coarsest_to_the_finest() => Assert.All(ModelBook.Standard.Names, name =>
    {
        var model = ModelBook.Standard.Find(name)!;
        var corners = ((float[])[0, 50, 400]).SelectMany(pixels => model.MeshFor(pixels).Parts).SelectMany(part => part.Vertices);
        Assert.True(corners.All(corner => float.IsFinite(corner.Position.Length() + corner.Normal.Length() + corner.Weight)), name);
    });

    [Fact]
    public void An_attack_winds_up_before_its_blow() => Assert.All(Fighters, model =>
    {
        var attack = model.Clip("Attack")!;
        Assert.InRange(attack.Events.Single(said => Blow.Equals(said.Argument)).Time, 0.25f, attack.Length);
    });

    [Fact]
    public void Who_has_leapt_or_vanished_waits_for_the_clip_that_ends_it()
    {
        string[] beginnings = ["JumpIn", "HardJumpBegin", "TeleportationBegin"];
        var begun = ModelBook.Standard.Names.Select(name => ModelBook.Standard.Find(name)!)
            .SelectMany(model => model.Clips.Where(clip => beginnings.Contains(clip.Name)), (model, clip) => (model, clip.Name));
        Assert.All(begun, one => Assert.Null(one.model.Plan[one.Name]!.Next));
        Assert.Equal("Idle", ModelBook.Standard.Find("sprungspear")!.Plan["JumpOut"]!.Next);
    }

    [Fact]
    public void The_legs_of_the_hero_stand_while_she_shoots_and_sound_while_she_runs()
    {
        var hero = ModelBook.Standard.Find("hero")!;
        var (shot, leg, figure) = (hero.Clip("AttackBowCircle")!, hero.BoneNumber("legL"), new Figure(hero));
        var feet = Enumerable.Range(0, 8).Select(moment =>
        {
            figure.Show(shot, shot.Length * moment / 7, 1);
            figure.Settle(0, Matrix4x4.Identity);
            return Vector3.Transform(hero.Bones[leg].Place with { Y = 0 }, figure.Skin[leg]);
        }).ToList();
        Assert.All(feet, foot => Assert.InRange((foot - feet[0]).Length(), 0, 0.02f));
        Assert.All(["RunBow", "RunThrow"], (string run) => Assert.Equal(2, hero.Clip(run)!.Events.Count(said => said.Method == "PlayRunSound")));
    }

    [Fact]
    public void The_cape_of_the_hero_flies_as_she_runs_and_does_not_go_through_her_when_she_stops()
    {
        var hero = ModelBook.Standard.Find("hero")!;
        var (figure, hem) = (new Figure(hero), hero.BoneNumber("hem"));
        var end = hero.Bones[hem].Place + hero.Bones[hem].Tip;
        var swings = Enumerable.Range(0, 90).Select(frame =>
        {
            figure.Settle(1 / 60f, Matrix4x4.CreateTranslation(0, 0, Math.Min(frame, 30) / 12f));
            return Vector3.Transform(end, figure.Skin[hem]).Z - end.Z;
        }).ToList();
        Assert.True(swings.Min() < -0.1f);
        Assert.InRange(swings.Max(), 0, 0.03f);
    }

    [Fact]
    public void No_loop_jumps_at_its_seam() => Assert.All(Find(string.Join(' ', ModelBook.Standard.Names)), model =>
    {
        foreach (var clip in model.Clips.Where(clip => clip.IsLoop))
        {
            // After half a turn of a wheel, other corners have taken the places.
            var (first, last) = (Corners(model, clip, 0), Corners(model, clip, clip.Length - 0.0001f));
            Assert.True(first.TrueForAll(corner => last.Exists(other => Vector3.Distance(corner, other) < 0.01f)), $"{model.Name} {clip.Name}");
        }
    });

    [Fact]
    public void Monsters_come_out_of_nothing_and_leave_nothing() => Assert.All(Fighters, model =>
    {
        var (appear, death) = (model.Clip("Appear")!, model.Clip("Death")!);
        Assert.True(Corners(model, appear, 0).All(corner => corner.Y < 0), $"{model.Name} shows too early");
        Assert.True(Corners(model, death, death.Length).All(corner => corner.Y < 0), $"{model.Name} leaves something");
        Assert.Equal((model.Name, Corners(model, model.Clip("Idle")!, 0).Count), (model.Name, Corners(model, appear, appear.Length).Count));
    });

    [Theory]
    [InlineData("AttackBowBegin")]
    [InlineData("AttackBowCircle")]
    public void The_bow_that_the_hero_carries_has_an_arrow_at_her_hand_until_she_lets_go(string name)
    {
        var hero = new SceneObject("hero").Add(new ModelRenderer { Model = ModelBook.Standard.Find("hero") });
        var bow = new SceneObject("bow").Add(new ModelRenderer { Model = ModelBook.Standard.Find("bow"), CarriedBy = "holdL" });
        bow.Transform.SetParent(hero.Transform, keepWorld: false);
        var clip = hero.Model!.Clip(name)!;
        var release = clip.Events.Single(said => Blow.Equals(said.Argument)).Time;

        Assert.True(HasArrow(clip, release - 0.01f));
        Assert.InRange(Vector3.Distance(PlaceOf(bow, "nock"), PlaceOf(hero, "handR")), 0, 0.1f);
        Assert.False(HasArrow(clip, release + 0.01f));
        Assert.False(HasArrow(hero.Model.Clip("RunBow")!, 0));

        bool HasArrow(ModelClip shown, float time)
        {
            hero.Figure!.Show(shown, time, 1);
            hero.Settle(0);
            bow.Settle(0);
            return bow.Figure!.Skin[bow.Model!.BoneNumber("arrow")].GetDeterminant() > 0;
        }

        static Vector3 PlaceOf(ModelRenderer shown, string name)
        {
            var bone = shown.Model!.BoneNumber(name);
            return Vector3.Transform(shown.Model.Bones[bone].Place, shown.Figure!.Skin[bone] * shown.Place);
        }
    }

    [Fact]
    public void A_hit_shows_in_the_face_and_does_not_end_a_leap()
    {
        var model = ModelBook.Standard.Find("plumdrop")!;
        var plum = new SceneObject("plum").Add(new ModelRenderer { Model = model });
        var (animator, figure) = (plum.Object.Add(new Animator { Plan = model.Plan }), plum.Figure!);
        animator.Trigger("JumpIn");
        Frames(20);
        animator.Trigger("Damage");
        Frames(10);
        figure.Settle(0, Matrix4x4.Identity);
        Assert.Equal(("JumpIn", Moods.Hurt), (animator.State, figure.Mood));
        Assert.True(figure.Skin[model.BoneNumber("body")].Translation.Y > 0.6f);
        Frames(30);
        Assert.Equal(("JumpIn", Moods.Cross), (animator.State, figure.Mood));
    }

    [Fact]
    public void Bosses_are_about_three_times_a_monster() =>
        Assert.All(Find(Bosses), boss => Assert.InRange(Height(boss) / Height(ModelBook.Standard.Find("plumdrop")!), 2.4f, 3.6f));

    /// <summary>Monsters, bosses and pets: beasts whose attack the battle times. Heroes are too, but they can be revived.</summary>
    static IEnumerable<Model> Fighters => ModelBook.Standard.Names.Select(name => ModelBook.Standard.Find(name)!).Where(model =>
        model.Mesh.Parts.Length > 0 && model.BoneNumber("spray") >= 0 && model.Clip("Attack")?.SpeedFrom == Blow && model.Clip("Revive") == null);

    /// <summary>Where the corners are at a moment of a clip, without those on bones that have no size.</summary>
    static List<Vector3> Corners(Model model, ModelClip clip, float time)
    {
        var figure = new Figure(model);
        figure.Show(clip, time, 1);
        figure.Settle(0, Matrix4x4.Identity);
        return [.. model.Mesh.Parts.SelectMany(part => part.Vertices).Where(corner => figure.Skin[corner.Bone].GetDeterminant() > 0)
            .Select(corner => Vector3.Transform(corner.Position, figure.Skin[corner.Bone]))];
    }

    static float Height(Model model) => model.Mesh.Upper.Y * model.Size;

    static IEnumerable<Model> Find(string names) =>
        names.Split(' ').Select(name => ModelBook.Standard.Find(name) ?? throw new InvalidOperationException($"no {name}"));
}
