using System.Numerics;
using Platform.Models;

namespace Platform.Effects;

/// <summary>Reads the lines of an effect. All is checked while reading, so that a mistake doesn't wait for a battle.</summary>
static class EffectPartReader
{
    enum Kind { Particles, Facing, Flat, Upright, Line, Trail, Model, Shake }

    const float Forever = float.PositiveInfinity;

    /// <summary>Shots fly straight or in wide curves, and there may be a hundred: few points are enough.</summary>
    const float TrailSpacing = 0.25f;

    /// <summary>What lies on the ground is drawn before all that flies.</summary>
    const int GroundOrder = -100;

    static readonly string[] particleOptions =
        ["from", "count", "rate", "seconds", "delay", "life", "speed", "size", "angle", "spin", "reach", "open", "stretch", "drag", "seek", "pull", "colour"];

    static readonly Dictionary<string, Curve> sizes = new()
    {
        ["shrink"] = Curve.Straight((0, 1), (0.45f, 0.85f), (1, 0)),
        ["grow"] = Curve.Straight((0, 0.3f), (0.25f, 0.8f), (1, 1)),
        ["pop"] = Curve.Straight((0, 0.35f), (0.18f, 1), (0.55f, 0.9f), (1, 0)),
    };

    static readonly Dictionary<string, Curve> alphas = new()
    {
        ["fade"] = Curve.Straight((0, 1), (0.55f, 1), (1, 0)),
        ["twinkle"] = Curve.Straight((0, 0), (0.25f, 1), (0.7f, 1), (1, 0)),
    };

    public static EffectPart Read(ScriptLine line) => line.Choice<Kind>() switch
    {
        Kind.Particles => ReadParticles(line),
        Kind.Facing => ReadFacing(line),
        Kind.Flat => ReadSprite(line, isFlat: true),
        Kind.Upright => ReadSprite(line, isFlat: false),
        Kind.Line => ReadLine(line),
        Kind.Trail => ReadTrail(line),
        Kind.Model => ReadModel(line),
        _ => ReadShake(line),
    };

    static EffectPart ReadParticles(ScriptLine line)
    {
        var sprite = ReadArt(line);
        var words = Words(line, ["loop", "follow", "bounce", "end", .. sizes.Keys, .. alphas.Keys]);
        var source = line.Part(line.Option("from", "sphere")).Choice<ParticleSource>();
        var count = (int)line.Option("count", 0);
        var rate = line.Option("rate", 0);
        var seconds = line.AtLeast(0.01f, "seconds", 0.05f);
        var delay = line.AtLeast(0, "delay", 0);
        var life = ReadSpread(line, "life", 0.5f);
        var speed = ReadSpread(line, "speed", 0);
        var size = ReadSpread(line, "size", 0.3f);
        var angle = ReadSpread(line, "angle", 0);
        var spin = ReadSpread(line, "spin", 0);
        var reach = line.Option("reach", "0").Contains(',') ? line.Option("reach", Vector3.Zero) : new Vector3(line.Option("reach", 0f));
        var opening = line.Option("open", 25);
        var stretch = line.Option("stretch", 0);
        var drag = line.Option("drag", 0);
        var seek = line.Option("seek", 1);
        var pull = line.Option("pull", Vector3.Zero);
        var colours = line.Colours("colour");
        var place = Placement.Read(line);
        line.End([.. Placement.Options, .. particleOptions]);
        if (count <= 0 && rate <= 0)
            throw line.Error("particles need a count or a rate");
        if (size.High <= 0)
            throw line.Error("'size' is too small");

        return new EffectPart(words.Contains("loop") ? Forever : delay + seconds + life.High, effect =>
        {
            // The sprite is painted for the start size, so that is the size of the largest particle.
            var part = place.Add(effect, new Particles
            {
                Sprite = Sprite.Of(sprite), Loops = words.Contains("loop"), Duration = seconds, Delay = delay, Burst = count, Rate = rate,
                Source = source, ShapeScale = reach, Opening = opening, InWorld = !words.Contains("follow"),
                Life = life, Speed = speed, Angle = angle, Spin = spin, Gravity = pull, Drag = 1 - MathF.Exp(-drag), Stretch = stretch,
                Bounces = words.Contains("bounce"), SeeksFrom = seek,
                StartSize = new Vector3(Shape(sprite) * size.High, 1), Scale = new Spread(size.Low / size.High, 1), ColourOverLife = colours,
                SizeOverLife = Chosen(sizes), AlphaOverLife = Chosen(alphas),
            });
            if (words.Contains("end"))
                part.Add(new LineEndFollower(effect));
        });

        Curve? Chosen(Dictionary<string, Curve> curves) => curves.FirstOrDefault(curve => words.Contains(curve.Key)).Value;
    }

    /// <summary>"2~3" is drawn anew for each particle.</summary>
    static Spread ReadSpread(ScriptLine line, string option, float missing)
    {
        var (low, high) = line.Two(option, '~', missing);
        return new Spread(low, high);
    }

    /// <summary>A single particle that stays, since only particles always face the eye.</summary>
    static EffectPart ReadFacing(ScriptLine line)
    {
        var sprite = ReadArt(line);
        var isAtEnd = line.Take("end");
        var size = line.Option("size", 1);
        var angle = line.Option("angle", 0);
        var spin = line.Option("spin", 0);
        var (colour, place) = (line.Colour("colour", "#FFFFFF"), Placement.Read(line));
        line.End([.. Placement.Options, "size", "angle", "spin", "colour"]);
        return new EffectPart(Forever, effect =>
        {
            var part = place.Add(effect, new Particles
            {
                Sprite = Sprite.Of(sprite), Burst = 1, Life = float.MaxValue, Speed = 0, InWorld = false, StartSize = new Vector3(Shape(sprite) * size, 1),
                Angle = angle, Spin = spin, StartColour = colour,
            });
            if (isAtEnd)
                part.Add(new LineEndFollower(effect));
        });
    }

    static EffectPart ReadSprite(ScriptLine line, bool isFlat)
    {
        var sprite = ReadArt(line);
        var timing = Timing.Read(line);
        var spin = line.Option("spin", 0);
        var place = Placement.Read(line);
        var ((from, to), colours) = (line.Two("size", '>', 1), line.Colours("colour"));
        line.End([.. Placement.Options, .. Timing.Options, "spin", "size", "colour"]);
        var largest = MathF.Max(from, to);
        if (largest <= 0)
            throw line.Error("'size' is too small");
        if (isFlat)
            place = place with { At = place.At + new Vector3(0, 0.03f, 0), Turn = place.Turn + new Vector3(90, 0, 0), Order = GroundOrder };

        return new EffectPart(timing.Lasts, effect =>
        {
            var renderer = new SpriteRenderer { Sprite = Sprite.Of(sprite), Size = Shape(sprite) * largest };
            var part = place.Add(effect, renderer);
            part.Add(new TimedChange(effect, timing, share =>
            {
                // A part that spreads only once is fast at first.
                part.Transform.LocalScale = new Vector3(float.Lerp(from, to, timing.Loops || timing.IsTimed ? share : 1 - MathF.Pow(1 - share, 3)) / largest);
                renderer.Colour = Timing.ColourAt(colours, share);
            }));
            if (spin != 0)
                part.Add(new Rotator(effect, new Vector3(0, 0, spin)));
        });
    }

    static EffectPart ReadLine(ScriptLine line)
    {
        var timing = Timing.Read(line);
        var jag = line.Option("jag", 0);
        var place = Placement.Read(line);
        var ((from, to), colours) = (line.Two("width", '>', 0.2f), line.Colours("colour"));
        line.End([.. Placement.Options, .. Timing.Options, "jag", "width", "colour"]);
        return new EffectPart(timing.Lasts, effect =>
        {
            var strand = new Strand(effect, jag);
            place.Add(effect, strand).Add(new TimedChange(effect, timing, share =>
            {
                strand.StartWidth = strand.EndWidth = float.Lerp(from, to, share * share);
                strand.StartColour = strand.EndColour = Timing.ColourAt(colours, share);
            }));
        });
    }

    static EffectPart ReadTrail(ScriptLine line)
    {
        var (seconds, place) = (line.Option("seconds", 0.25f), Placement.Read(line));
        var ((head, tail), colours) = (line.Two("width", '>', 0.2f), line.Colours("colour"));
        line.End([.. Placement.Options, "seconds", "width", "colour"]);
        // The oldest point of a trail comes first.
        return new EffectPart(Forever, effect => place.Add(effect, new Trail
        {
            Seconds = seconds, Spacing = TrailSpacing, StartWidth = tail, EndWidth = head, StartColour = colours[^1], EndColour = colours[0],
        }));
    }

    static EffectPart ReadModel(ScriptLine line)
    {
        var name = line.Word("the model");
        var size = line.Option("size", 1);
        var spin = line.Option("spin", Vector3.Zero);
        var place = Placement.Read(line);
        line.End("at", "turn", "size", "spin");
        if (!ModelBook.Standard.Has(name))
            throw line.Error($"there is no model '{name}'");
        return new EffectPart(Forever, effect =>
        {
            var part = place.Add(effect, new ModelRenderer { Model = ModelBook.Standard.Find(name) });
            part.Transform.LocalScale = new Vector3(size);
            if (spin != Vector3.Zero)
                part.Add(new Rotator(effect, spin));
        });
    }

    static EffectPart ReadShake(ScriptLine line)
    {
        var (seconds, degrees) = (line.AtLeast(0.01f, "seconds", 0.3f), line.Option("degrees", 0.5f));
        line.End("seconds", "degrees");
        return new EffectPart(seconds, effect => effect.Object.Add(new CameraShake(effect, seconds, degrees)));
    }

    static HashSet<string> Words(ScriptLine line, string[] known)
    {
        var words = new HashSet<string>();
        while (known.Contains(line.Peek))
            words.Add(line.Word("a word"));
        return words;
    }

    /// <summary>Only the name is kept: the book outlives sprites, which are unloaded or read anew.</summary>
    static string ReadArt(ScriptLine line) =>
        line.Word("the sprite") is var name && SpriteBook.Standard.Find(name) != null ? name : throw line.Error($"there is no sprite '{name}'");

    /// <summary>Width and height of a sprite that is 1 wide.</summary>
    static Vector2 Shape(string sprite) => new(1, SpriteBook.Standard[sprite].Height / SpriteBook.Standard[sprite].Width);
}
