using System.Numerics;
using Platform;

namespace Visual.Scenes;

/// <summary>What flies, glows and draws lines in the scene: particles, trails, a beam, sprites, and the simple bodies.</summary>
sealed class Effects : VisualScene
{
    public override float PictureAt => 1.2f;

    public override void Build()
    {
        Stage.BattleCamera(6);
        var floor = Body(Shape.Box, new(5.5f, -0.55f, 7), "#6C8E5A");
        floor.Transform.LocalScale = new(11, 1, 16);

        Add(new Particles
        {
            Loops = true, Rate = 60, Life = new(0.6f, 1.1f), Speed = new(1, 2.2f), Source = ParticleSource.Cone, Opening = 12, Scale = new(0.3f, 0.6f),
            ColourOverLife = [Colour.Parse("#FFF6B0"), Colour.Parse("#FF9A2E"), Colour.Parse("#C2331A").Fade(0)],
            SizeOverLife = Curve.Straight((0, 0.6f), (0.3f, 1), (1, 0.2f)),
        }, new(2, 0, 10)).Transform.Euler = new(-90, 0, 0);
        Add(new Particles
        {
            Loops = true, Duration = 0.9f, Burst = 24, Life = new(0.4f, 0.8f), Speed = new(3, 5), Source = ParticleSource.Sphere,
            Scale = new(0.1f, 0.25f), Drag = 0.9f,
            Stretch = 0.06f, ColourOverLife = [Colour.White, Colour.Parse("#6FE3FF"), Colour.Parse("#3B6BFF").Fade(0)],
        }, new(5.5f, 1, 10));
        Add(new Particles
        {
            Loops = true, Rate = 5, Life = 2, Speed = 0.6f, Source = ParticleSource.Circle, ShapeScale = new(2), Scale = new(0.4f, 0.7f),
            Sprite = Sprite.Of("currency/experience"),
            Spin = new(-90, 90), Gravity = new(0, 0.8f, 0), AlphaOverLife = Curve.Straight((0, 0), (0.2f, 1), (0.7f, 1), (1, 0)),
        }, new(9, 0.3f, 10));

        var comet = Add(new Trail
        {
            Seconds = 0.7f,
            StartWidth = 0,
            EndWidth = 0.5f,
            StartColour = Colour.Parse("#7A4DFF").Fade(0),
            EndColour = Colour.Parse("#E9D6FF"),
        }, default);
        Motions.Value(0f, MathF.Tau, 1.6f, angle => comet.Transform.Position = new(5.5f + MathF.Cos(angle) * 3.5f, 1, 6.5f + MathF.Sin(angle) * 1.5f), comet)
            .Ease(Ease.Linear).Loops(-1);
        Add(new Line
        {
            Points = { new(1, 0.5f, 4), new(4, 0.5f, 4.6f), new(7, 0.5f, 3.6f), new(10, 0.5f, 4) },
            StartWidth = 0.35f,
            EndWidth = 0.1f,
            StartColour = Colour.Parse("#FF5470"),
            EndColour = Colour.Parse("#FFD0A0"),
        }, default);

        foreach (var (shape, place) in Enum.GetValues<Shape>().Select((shape, i) => (shape, i)))
            Body(shape, new(2.1f + place * 1.7f, shape is Shape.Capsule or Shape.Cylinder ? 1 : 0.5f, 1.5f), "#E0C27A");
        Add(new SpriteRenderer { Sprite = Sprite.Of("currency/crystal"), Size = new(1.4f) }, new(5.5f, 1, 6.5f)).Transform.Euler = new(55, 0, 0);
    }

    static ShapeRenderer Body(Shape shape, Vector3 at, string colour)
    {
        var body = Add(new ShapeRenderer { Shape = shape }, at);
        body.Material.Set("_Color", Colour.Parse(colour));
        return body;
    }

    static T Add<T>(T part, Vector3 at) where T : Component
    {
        var thing = new SceneObject(typeof(T).Name);
        thing.Transform.Position = at;
        return thing.Add(part);
    }
}
