using System.Globalization;
using System.Numerics;
using Platform.Models;

namespace Platform.Effects;

/// <summary>Reads the lines of an effect. Each becomes a function that adds the part to a new object, so that mistakes show when reading.</summary>
static class EffectPart
{
    public static Action<SceneObject> Read(ScriptLine line)
    {
        var kind = line.Word("the kind of part");
        return kind switch
        {
            "particles" => ReadParticles(line),
            "flat" or "upright" => ReadSprite(line, kind == "flat"),
            "model" => ReadModel(line),
            "trail" => ReadTrail(line),
            _ => throw line.Error($"'{kind}' is none of particles, flat, upright, model, trail"),
        };
    }

    static Action<SceneObject> ReadParticles(ScriptLine line)
    {
        var sprite = line.HasMore && line.Peek is not ("loop" or "fade" or "shrink" or "grow" or "follow") ? ReadArt(line) : null;
        var (loops, fades, shrinks, grows, follows) = (false, false, false, false, false);
        while (line.HasMore)
            _ = (loops |= line.Take("loop")) | (fades |= line.Take("fade")) | (shrinks |= line.Take("shrink")) | (grows |= line.Take("grow")) | (follows |= line.Take("follow"))
                ? 0 : throw line.Error($"'{line.Peek}' is not expected here");
        var source = line.Option("from", "sphere");
        if (!Enum.TryParse<ParticleSource>(source, true, out var place))
            throw line.Error($"'{source}' is none of point, sphere, circle, cone, box");
        var (count, rate, seconds, most) = ((int)line.Option("count", 0), line.Option("rate", 0), line.Option("seconds", 0.1f), (int)line.Option("most", 120));
        var (life, speed, size, angle, spin) = (
            Range(line, "life", 0.5f), Range(line, "speed", 1), Range(line, "size", 0.2f), Range(line, "angle", new Spread(0, sprite == null ? 0 : 360)), Range(line, "spin", 0));
        var (reach, opening, delay, stretch, drag, glow) = (
            Reach(line), line.Option("open", 25), line.Option("delay", 0), line.Option("stretch", 0), line.Option("drag", 0), line.Option("glow", 0));
        var (pull, at, turn, colours) = (line.Option("pull", Vector3.Zero), line.Option("at", Vector3.Zero), line.Option("turn", Vector3.Zero), Colours(line));
        line.End(
            "from", "count", "rate", "seconds", "most", "life", "speed", "size", "angle", "spin", "reach", "open", "delay", "stretch", "drag", "glow", "pull", "at", "turn", "colour");

        return root =>
        {
            var particles = Child(root, "Particles", at, turn).Add(new Particles
            {
                Sprite = sprite, Loops = loops, Duration = seconds, Delay = delay, Burst = count, Rate = rate, Most = most, Source = place, ShapeScale = reach,
                Opening = opening, Life = life, Speed = speed, StartSize = Vector3.One, Scale = size, Angle = angle, Spin = spin, Pull = pull, Drag = drag, Stretch = stretch,
                InWorld = !follows, ColourOverLife = colours,
                SizeOverLife = shrinks ? Curve.Straight((0, 1), (1, 0)) : grows ? Curve.Straight((0, 0.4f), (0.3f, 0.9f), (1, 1.25f)) : null,
                AlphaOverLife = fades ? Curve.Straight((0, 1), (0.6f, 1), (1, 0)) : null, CastsShadow = false,
            });
            particles.Shared = [Glowing(glow)];
        };
    }

    static Action<SceneObject> ReadSprite(ScriptLine line, bool isFlat)
    {
        var sprite = ReadArt(line);
        var loops = line.Take("loop");
        var (seconds, spin, glow, at) = (line.Option("seconds", 0), line.Option("spin", 0), line.Option("glow", 0), line.Option("at", new Vector3(0, 0.03f, 0)));
        var (from, to) = FromTo(line, "size", 1);
        var colours = Colours(line);
        line.End("seconds", "spin", "glow", "at", "size", "colour");
        return root =>
        {
            var part = Child(root, sprite.Name, at, isFlat ? new Vector3(90, 0, 0) : Vector3.Zero);
            var shape = new Vector2(1, sprite.Size.Y / sprite.Size.X);
            part.Transform.LocalScale = new Vector3(from);
            part.Add(new SpriteRenderer { Sprite = sprite, Size = shape, Colour = colours[0], CastsShadow = false, Shared = [Glowing(glow)] });
            if (seconds > 0)
                part.Add(new Fading { Seconds = seconds, Loops = loops, Size = new Vector2(from, to), From = colours[0], To = colours[^1] });
            if (spin != 0)
                part.Add(new Turning { DegreesPerSecond = new Vector3(0, 0, spin) });
        };
    }

    static Action<SceneObject> ReadModel(ScriptLine line)
    {
        var name = line.Word("the model");
        var (at, turn, size, spin) = (line.Option("at", Vector3.Zero), line.Option("turn", Vector3.Zero), line.Option("size", 1), line.Option("spin", Vector3.Zero));
        line.End("at", "turn", "size", "spin");
        if (!ModelBook.Standard.Has(name))
            throw line.Error($"there is no model '{name}'");
        return root =>
        {
            var part = Child(root, name, at, turn);
            part.Transform.LocalScale = new Vector3(size);
            part.Add(new ModelRenderer { Model = ModelBook.Standard.Find(name) });
            if (spin != Vector3.Zero)
                part.Add(new Turning { DegreesPerSecond = spin });
        };
    }

    static Action<SceneObject> ReadTrail(ScriptLine line)
    {
        var (seconds, glow, at) = (line.Option("seconds", 0.25f), line.Option("glow", 0), line.Option("at", Vector3.Zero));
        var (from, to) = FromTo(line, "width", 0.2f);
        var colours = Colours(line);
        line.End("seconds", "glow", "at", "width", "colour");
        // The oldest point comes first.
        return root => Child(root, "Trail", at, Vector3.Zero).Add(new Trail
        {
            Seconds = seconds, StartWidth = to, EndWidth = from, StartColour = colours[^1].Fade(colours.Length > 1 ? 1 : 0), EndColour = colours[0], CastsShadow = false,
            Shared = [Glowing(glow)],
        });
    }

    static SceneObject Child(SceneObject root, string name, Vector3 at, Vector3 turn)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(root.Transform, keepWorld: false);
        (child.Transform.LocalPosition, child.Transform.LocalEuler) = (at, turn);
        return child;
    }

    static Material Glowing(float glow)
    {
        var material = new Material("");
        if (glow > 0)
            material.Set("_Glow", glow);
        return material;
    }

    static Sprite ReadArt(ScriptLine line)
    {
        var name = line.Word("the sprite");
        if (SpriteBook.Standard.Find(name) == null)
            throw line.Error($"there is no sprite '{name}'");
        return Sprite.Of(name);
    }

    /// <summary>"colour=#FFFFFF>#FF8800>#FF000000": the colours that it passes through.</summary>
    static Colour[] Colours(ScriptLine line) =>
        [.. line.Option("colour", "#FFFFFF").Split('>').Select(text => Colour.TryParse(text, out var colour) ? colour : throw line.Error($"'{text}' is no colour"))];

    /// <summary>"life=.3~.5", or one number.</summary>
    static Spread Range(ScriptLine line, string name, Spread missing)
    {
        if (!line.Options.TryGetValue(name, out var text))
            return missing;
        var parts = text.Split('~');
        return parts.Length is 1 or 2 ? new Spread(Number(line, parts[0]), Number(line, parts[^1])) : throw line.Error($"'{text}' is no range; write it as 1~2");
    }

    static (float From, float To) FromTo(ScriptLine line, string name, float missing)
    {
        if (!line.Options.TryGetValue(name, out var text))
            return (missing, missing);
        var parts = text.Split('>');
        return parts.Length is 1 or 2 ? (Number(line, parts[0]), Number(line, parts[^1])) : throw line.Error($"'{text}' is no change; write it as 1>2");
    }

    static Vector3 Reach(ScriptLine line) =>
        line.Option("reach", "0").Contains(',') ? line.Option("reach", Vector3.Zero) : new Vector3(line.Option("reach", 0f));

    static float Number(ScriptLine line, string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw line.Error($"'{text}' is no number");
}
