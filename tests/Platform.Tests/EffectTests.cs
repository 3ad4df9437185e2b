using System.Numerics;
using Platform.Effects;
using Platform.Models;

namespace Platform.Tests;

public class EffectTests : Trial
{
    static readonly EffectBook book = EffectBook.Standard;

    /// <summary>Whether any part of an effect would be drawn now.</summary>
    static bool Shows(SceneObject effect)
    {
        var parts = new List<Renderer>();
        effect.GetAll(parts, Find.Children);
        return parts.Exists(part => part switch
        {
            Particles particles => particles.Now.Length > 0,
            SpriteRenderer sprite => sprite.Colour.A > 0,
            Line line => line.Points.Count > 1 && line.EndColour.A > 0,
            _ => true,
        });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_an_effect_in_real_time_runs_its_course_while_the_game_stands_still(bool realTime)
    {
        Clock.Scale = 0;
        var effect = book.Play("level-up", Vector3.Zero, realTime: realTime);
        FrameLoop.Step(0.2);
        FrameLoop.Step(0.1);
        Assert.Equal(realTime, effect.Object.Get<Particles>(Find.Children)!.Now.ToArray().Any(particle => particle.Age > 0));
        FrameLoop.Step(book.SecondsOf("level-up"));
        Assert.Equal(realTime, effect.Live() == null);
    }

    [Fact]
    public void Every_effect_shows_is_over_in_its_time_and_shows_again_when_it_is_used_again()
    {
        foreach (var name in book.Names)
        {
            var (effect, seconds) = (book.Make(name), book.SecondsOf(name));
            effect.Get<Effect>()!.End = new Vector3(0, 0, 3);
            var early = (int)(MathF.Min(seconds, 2) * 60 / 3);
            for (var use = 0; use < 2; use++)
            {
                Frames(early);
                Assert.True(Shows(effect), $"{name} doesn't show");
                Frames((int)(MathF.Min(seconds, 3) * 60) - early + 4);
                Assert.True(Shows(effect) == float.IsInfinity(seconds), $"{name} doesn't keep its time");
                effect.Active = false;
                effect.Active = true;
            }
            Scene.Destroy(effect);
        }
    }

    [Fact]
    public void What_is_played_removes_itself_unless_it_lasts()
    {
        var (hit, burning) = (book.Play("hit", default), book.Play("burning", default));
        Frames(60);
        Assert.Equal((false, true), (hit.Live() != null, burning.Live() != null));
    }

    [Fact]
    public void Coins_stay_above_the_ground_and_end_at_a_hero_who_walks_on()
    {
        var hero = new SceneObject("Hero").Transform;
        var effect = book.Play("coins", new Vector3(5, 0, 9));
        effect.Target = hero;
        var coins = effect.Object.Get<Particles>(Find.Children)!;
        var arrived = 0;
        while (effect.Live() != null)
        {
            hero.Position += new Vector3(0.05f, 0, 0);
            Frames(1);
            foreach (var coin in coins.Now)
            {
                Assert.True(coin.Position.Y >= 0);
                if (coin.Age >= coin.Life && Vector3.Distance(coin.Position, hero.Position) < 0.01f)
                    arrived++;
            }
        }
        Assert.Equal(coins.Burst, arrived);
    }

    [Fact]
    public void Lightning_joins_its_two_ends_by_a_jagged_way()
    {
        var effect = book.Play("lightning", new Vector3(2, 0, 3));
        effect.End = new Vector3(2, 0, 7);
        Frames(2);
        var points = effect.Object.Get<Line>(Find.Children)!.Points;
        Assert.Equal((new Vector3(2, 0.5f, 3), new Vector3(2, 0.5f, 7)), (points[0], points[^1]));
        Assert.True(points.Min(point => point.X) < 2 && points.Max(point => point.X) > 2);
    }

    [Fact]
    public void A_landing_boss_shakes_the_camera_and_leaves_it_as_it_was()
    {
        var camera = new SceneObject("Camera").Transform;
        camera.Euler = new Vector3(55, 0, 0);
        var calm = camera.Forward;
        book.Play("boss-landing", default).Shaken = camera;
        var farthest = 0f;
        for (var frame = 0; frame < 100; frame++)
        {
            Frames(1);
            farthest = MathF.Max(farthest, Vector3.Distance(camera.Forward, calm));
        }
        Assert.InRange(farthest, 0.003f, 0.03f);
        Assert.Equal(0, Vector3.Distance(camera.Forward, calm), 1e-4f);
    }

    [Theory]
    [InlineData("effect a from=b", "line 1: there is no effect 'b' above")]
    [InlineData("  flat effect/ring", "line 1: this line belongs to no effect")]
    [InlineData("effect a\n  sparks", "line 2: 'sparks' is no")]
    [InlineData("effect a\n  flat effect/rnig", "line 2: there is no sprite 'effect/rnig'")]
    [InlineData("effect a\n  model sowrd", "line 2: there is no model 'sowrd'")]
    [InlineData("effect a\n  particles effect/star", "line 2: particles need a count or a rate")]
    [InlineData("effect a\n  particles effect/star count=1 shrnik", "line 2: 'shrnik' is not expected here")]
    [InlineData("effect a\n  particles effect/star count=1 life=1~2~3", "line 2: 'life' takes one number or two")]
    [InlineData("effect a\n  trail colour=#FFF>rde", "line 2: 'rde' is no colour")]
    public void A_mistake_is_answered_with_its_place(string text, string fault) =>
        Assert.StartsWith($"new.txt, {fault}", Assert.Throws<ContentFault>(() => new EffectBook().Read("new.txt", text)).Message);
}
