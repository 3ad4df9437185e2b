using System.Numerics;
using Platform.Models;

namespace Platform.Tests;

/// <summary>The figures that come with the game have what the battle's views ask of them.</summary>
public class CastTests : Trial
{
    const string Blow = "PrepareToAttack";

    const string Monsters = "plumdrop plumling leapling duskwing spitbloom rattleshot mossfist reedsnap shellback bogbelly hexcap wispcaller wisp "
        + "cinderling spark ashhound bolthead glassgaze ironwarden puffowl-fire puffowl-water puffowl-energy puffowl-earth";

    const string Bosses = "kingdrop cinderclaw mirematron kilnheart", Heroes = "hero hero-light hero-magic hero-heavy hero-flee companion";

    [Theory]
    [InlineData($"{Monsters} {Bosses}", "Idle Run Attack! Damage Death Appear")]
    [InlineData("plumdrop plumling leapling cinderling kingdrop sprungspear", "JumpIn! JumpOut!")]
    [InlineData(Bosses, "IntroBegin IntroEnd AttackUltimate!")]
    [InlineData("reedsnap hexcap mirematron", "TeleportationBegin! TeleportationEnd!")]
    [InlineData("kingdrop", "HardJumpBegin! HardJumpEnd!")]
    [InlineData("mossfist shellback ashhound ironwarden cinderclaw mirematron kilnheart", "AttackSpecial!")]
    [InlineData("wispcaller", "SpawnUnit!")]
    [InlineData("whirlblade thornmat sprungspear stonemouth", "Attack!")]
    [InlineData("whirlblade thornmat sprungspear stonemouth", "Idle Run Damage Death Appear")]
    [InlineData("dawnkeeper peddler duskbroker wheelwright guide", "Idle Attack Death Appear")]
    [InlineData(Heroes, "Idle PrepareRunThrow PrepareRunBow RunThrow RunBow Damage Death Appear Revive Victory Weapon Clothes")]
    [InlineData(Heroes, "AttackBowBegin! AttackBowCircle! AttackThrowBegin! AttackThrowCircle!")]
    public void Each_has_its_clips_and_the_battle_can_time_those_with_an_exclamation_mark(string figures, string clips)
    {
        foreach (var model in Find(figures))
            foreach (var clip in clips.Split(' '))
            {
                var name = clip.TrimEnd('!');
                // A view takes the first clip whose name ends like the trigger.
                Assert.Equal((model.Name, name), (model.Name, model.Movements.FirstOrDefault(first => first.Name.EndsWith(name))?.Name));
                Assert.Equal((model.Name, name, clip.EndsWith('!') ? Blow : null), (model.Name, name, model.Plan[name]!.SpeedFrom));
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
    public void An_attack_winds_up_before_its_blow() => Assert.All(Find($"{Monsters} {Bosses}"), model =>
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

    static float Height(Model model) => model.Mesh.Upper.Y * model.Size;

    static IEnumerable<Model> Find(string names) =>
        names.Split(' ').Select(name => ModelBook.Standard.Find(name) ?? throw new InvalidOperationException($"no {name}"));
}
