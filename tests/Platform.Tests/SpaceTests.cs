using System.Numerics;

namespace Platform.Tests;

public class SpaceTests : Trial
{
    static Camera Look(bool flat)
    {
        var camera = new SceneObject("camera").Add(new Camera { Orthographic = flat, HalfHeight = 8, Viewport = new(0.5f, 0, 0.5f, 1) });
        (camera.Transform.Position, camera.Transform.Euler) = (new(5.5f, 16, -8), new(55, 10, 0));
        return camera;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Screen_and_world_are_inverse_and_the_middle_is_straight_ahead(bool flat)
    {
        var camera = Look(flat);
        var ahead = camera.Transform.Position + camera.Transform.Forward * 12;
        Same(new(405, 480, 12), camera.ToScreen(ahead));

        var point = new Vector3(7, 1, 3);
        Same(point, camera.FromScreen(camera.ToScreen(point)));
        Assert.True(camera.ToScreen(point + Vector3.UnitX).X > camera.ToScreen(point).X);
        Assert.True(camera.ToScreen(point + Vector3.UnitZ).Y > camera.ToScreen(point).Y);

        var screen = camera.ToScreen(point);
        var ray = camera.RayAt(new(screen.X, screen.Y));
        var offset = point - ray.Origin;
        Same(ray.Direction, Vector3.Normalize(offset));

        Assert.True(camera.Sees(new Box(ahead, Vector3.One)));
        Assert.False(camera.Sees(new Box(ahead - camera.Transform.Forward * 20, Vector3.One)));
    }

    [Fact]
    public void A_ray_finds_the_nearest_collider_that_is_switched_on()
    {
        var (near, far) = (new SceneObject("near"), new SceneObject("far"));
        (near.Transform.Position, far.Transform.Position) = (new(0, 0, 5), new(0, 0, 9));
        near.Transform.Euler = new(0, 45, 0);
        near.Transform.LocalScale = new(2);
        var collider = near.Add<BoxCollider>();
        far.Add<BoxCollider>();
        var (middle, aside) = (new Ray(Vector3.Zero, Vector3.UnitZ), new Ray(new(1.3f, 0, 0), Vector3.UnitZ));

        Assert.Equal((near, near), (Scene.Hit(middle), Scene.Hit(aside)));
        collider.Enabled = false;
        Assert.Equal((far, null), (Scene.Hit(middle), Scene.Hit(aside)));
    }

    [Fact]
    public void A_material_is_copied_when_one_renderer_changes_it()
    {
        var shared = new Material("skin");
        shared.Set("_Color", Colour.White);
        var (a, b) = (new SceneObject("a").Add(new ShapeRenderer { Shared = [shared] }), new SceneObject("b").Add(new ShapeRenderer { Shared = [shared] }));
        a.Material.Set("_Color", Colour.Black);
        Assert.Equal((Colour.Black, Colour.White), (a.Material.Colour, b.Shared[0].Colour));
        Assert.Equal("skin", a.Material.Kind);
        Assert.Same(a.Material, a.Material);
    }

    [Fact]
    public void Particles_play_while_enabled_and_trails_follow_and_fade()
    {
        var sparks = new SceneObject("sparks").Add(new Particles { Burst = 10, Rate = 60, Duration = 0.5f, Life = 0.25f });
        Frames(15);
        Assert.InRange(sparks.Now.Length, 23, 26);
        Frames(35);
        Assert.False(sparks.IsPlaying);
        sparks.Enabled = false;
        sparks.Enabled = true;
        Frames(1);
        Assert.InRange(sparks.Now.Length, 10, 11);

        var trail = new SceneObject("star").Add(new Trail { Seconds = 0.1f });
        for (var i = 0; i < 30; i++)
        {
            trail.Transform.Position += Vector3.UnitX;
            Frames(1);
        }

        Assert.InRange(trail.Points.Count, 6, 8);
        Assert.Equal(new(30, 0, 0), trail.Points[^1]);
        trail.Emitting = false;
        Frames(10);
        Assert.Empty(trail.Points);
    }

    [Fact]
    public void Particles_in_real_time_do_not_make_up_for_the_time_while_minimised()
    {
        var sparks = new SceneObject("sparks").Add(new Particles { RealTime = true, Loops = true, Rate = 10, Life = 1 });
        Frames(120);
        Host.Minimise();
        FrameLoop.Step(600);
        Host.Restore();
        Frames(1);
        Assert.InRange(sparks.Now.Length, 8, 15);
    }

    [Fact]
    public void The_map_follows_fingers_that_begin_beside_the_interface_and_springs_back()
    {
        var map = new SceneObject("map camera");
        map.Transform.Position = new(0, 0, -10);
        map.Add(new Camera { Orthographic = true, HalfHeight = 5 });
        var camera = map.Add(new MapCamera { Bounds = new(-20, -20, 40, 40), Margin = 1 });
        List<MapTap> taps = [];
        camera.Tapped += taps.Add;

        Host.Drag(new(200, 500), new(104, 500));
        Assert.InRange(map.Transform.Position.X, 0.8f, 1.1f);
        Assert.Empty(taps);
        Frames(120);

        camera.MoveTo(new(100, 0, 0), immediately: true);
        Assert.Equal(new(20 - 5 * 540 / 960f + 1, 0, -10), map.Transform.Position);
        Frames(120);
        Assert.Equal(20 - 5 * 540 / 960f, map.Transform.Position.X, 2);

        Motions.Move(map.Transform, new(0, 0, -10), 2);
        Frames(60);
        Host.Drag(new(100, 100), new(100, 100));
        var held = map.Transform.Position;
        Frames(120);
        Assert.Equal(held, map.Transform.Position);
        taps.Clear();

        Host.Drag(new(100, 100), new(100, 100));
        Host.ReportWheel(new(270, 480), new(0, 1));
        Frames(1);
        Assert.Equal([new(new(100, 100), IsDouble: false, IsLong: false)], taps);
        Assert.Equal(4.5f, camera.Zoom);

        var canvas = UiRect.New("canvas");
        canvas.Object.Add<Canvas>();
        canvas.AddPart().Fill().Object.Add<Blank>();
        Frames(1);
        var place = map.Transform.Position;
        Host.Drag(new(200, 500), new(104, 500));
        Assert.Equal(place, map.Transform.Position);
    }

    [Theory]
    [InlineData("#F80", "#FF8800")]
    [InlineData("#F808", "#FF880088")]
    [InlineData("#12345678", "#12345678")]
    [InlineData("Teal", "#008080")]
    [InlineData("#12345", null)]
    [InlineData("window", null)]
    public void Colours_are_read_in_all_their_forms(string text, string? read) =>
        Assert.Equal(read, Colour.TryParse(text, out var colour) ? colour.ToHex() : null);

    static void Same(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} instead of {expected}");
}
