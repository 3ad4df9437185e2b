/*
 * Turns the lines of a figure's text into bones, parts and clips, and joins these into a Model at
 * the end. Read takes the lines one by one in the order of the text and hands each to the method
 * for its kind; Done then builds the mesh and copies the clips. Names are looked up at once among
 * what was read before, so a bone must stand above whatever hangs on it or moves it. For the same
 * reason Swaps must be set before the lines that it should affect.
 */
using System.Numerics;

namespace Platform.Models;

/// <summary>Puts one figure together from its lines.</summary>
sealed class ModelReader(Palette palette, Func<ScriptLine, string, Dictionary<string, string>, ModelReader> readOther)
{
    sealed class Part
    {
        /// <summary>
        /// Tone is a row of the palette, and ToneSteps says how many rows after it also belong to
        /// the part: 0 for one colour, 5 for a gradient of 6 rows.
        /// </summary>
        public required int Tone, ToneSteps;
        /// <summary>
        /// With a Melt above 0 all shapes of the part go into one Melt together; at 0 each is built
        /// by itself.
        /// </summary>
        public required float Melt, Line, Grain;
        public required bool IsFaceted;
        public readonly List<Body> Shapes = [];
    }

    sealed record ClipDraft(string Name, float Length, bool IsLoop, string? SpeedFrom, List<ModelTrack> Tracks, List<ClipEvent> Events);

    readonly List<Bone> bones = [];
    readonly List<Part> parts = [];
    readonly List<ClipDraft> clips = [];
    /// <summary>
    /// The draft that takes the next tracks. It is already in the list of clips, so what is added
    /// to it here needs no further step.
    /// </summary>
    ClipDraft? clip;

    /// <summary>
    /// Not worked into the shapes of this figure: Done passes it on to the model, and a figure that
    /// uses this one multiplies it into its matrix.
    /// </summary>
    public float Size { get; set; } = 1;

    /// <summary>Materials that stand in for those that the lines name.</summary>
    public Dictionary<string, string> Swaps { get; set; } = [];

    /// <summary>The next line begins a block: it is no longer part of a clip.</summary>
    public void Begin() => clip = null;

    /// <summary>
    /// The order of the tests decides what a line means. Bone and clip lines are known even inside
    /// an open clip and so end it, whereas 'use' is tested after the open clip and would there be
    /// read as a bone's name. A line that begins with 'bone' but has a '|' is read as a track or a
    /// part.
    /// </summary>
    public void Read(ScriptLine line)
    {
        if (line.Rest == null && line.Take("bone"))
            ReadBone(line);
        else if (line.Take("clip"))
            StartClip(line);
        else if (clip != null)
            ReadTrack(line, clip);
        else if (line.Take("use"))
            UseOther(line);
        else if (line.Rest == null)
            throw line.Error("a part needs a '|' before its shape");
        else
            ReadPart(line);
    }

    public Model Done(string name, float grain)
    {
        var mesh = new MeshMaker();
        foreach (var part in parts)
        {
            if (part.Melt > 0)
                new Melt(part.Shapes, part.Melt, grain * part.Grain).Build(mesh);
            else
                foreach (var shape in part.Shapes)
                {
                    // A shape taken over from another model is enlarged by its placement, so its
                    // grain is divided by that scale first. With a grain of 0.04 and a scale of 2
                    // it is built at 0.02 and ends up at 0.04 again.
                    shape.Build(mesh, grain * part.Grain / shape.Scale);
                    mesh.TurnOutwards();
                }
            mesh.Finish(part.Tone, part.ToneSteps, part.Line, part.IsFaceted);
        }
        return new Model(
            name, Size, [.. bones], mesh.Done(),
            [.. clips.Select(draft => new ModelClip(draft.Name, draft.Length, draft.IsLoop, draft.SpeedFrom, [.. draft.Tracks], [.. draft.Events]))]);
    }

    void ReadBone(ScriptLine line)
    {
        clip = null;
        var name = line.Word("the bone's name");
        // The parent may be left out; a letter tells its name from the first number of the place.
        var isChild = line.Peek is { } word && (char.IsLetter(word[0]));
        var parent = isChild ? line.Word("the parent") : null;
        var place = line.Vector("the bone's place");
        var isPair = line.Take("pair");
        var tip = line.Option("tip", Vector3.Zero);
        var stiffness = line.Option("stiff", 0.5f);
        line.End("tip", "stiff");
        if (FindBones(name).Length > 0)
            throw line.Error($"there is a bone '{name}' already");
        // The right bone comes first, then the left with X mirrored; a single bone has side 0.
        // BoneOf finds the parent before the bone is added, so a parent's number is lower than its
        // child's.
        foreach (var side in isPair ? [1, -1] : (int[])[0])
        {
            var mirror = new Vector3(side < 0 ? -1 : 1, 1, 1);
            bones.Add(new Bone(name + Suffix(side), parent == null ? -1 : BoneOf(line, parent, side), place * mirror, side, tip * mirror, stiffness));
        }
        // At most 255 bones pass, so the highest number is 254 and fits into a byte.
        if (bones.Count > byte.MaxValue)
            throw line.Error("too many bones");
    }

    static string Suffix(int side) => side > 0 ? "R" : side < 0 ? "L" : "";

    /// <summary>The bone of that name, or both of a pair.</summary>
    int[] FindBones(string name) =>
        [.. Enumerable.Range(0, bones.Count).Where(i => bones[i].Name == name || bones[i].Side != 0 && bones[i].Name == name + Suffix(bones[i].Side))];

    /// <summary>
    /// Picks one bone for a name and a side. A single bone serves both sides; of a pair the one on
    /// the asked side is taken, and the right one if the side is 0. So 'hand' gives handL for side
    /// -1 and handR for 0 or 1.
    /// </summary>
    int BoneOf(ScriptLine line, string name, int side)
    {
        var found = FindBones(name);
        return found.Length == 0 ? throw line.Error($"there is no bone '{name}'")
            : found.Length == 1 ? found[0]
            : Array.Find(found, i => bones[i].Side == (side == 0 ? 1 : side));
    }

    void ReadPart(ScriptLine line)
    {
        // Words before the '|' start a new part. If there are none, the shape joins the last part,
        // which after a 'use' line can be one that was taken over.
        if (line.HasMore)
        {
            var colours = line.Word("the material").Split('>');
            var tone = Tone(line, colours[0]);
            var part = new Part
            {
                Tone = colours.Length > 1 ? palette.Gradient(tone, Tone(line, colours[1])) : tone,
                ToneSteps = colours.Length > 1 ? Palette.GradientRows - 1 : 0,
                Melt = line.Option("melt", 0), Line = line.Option("line", 1), Grain = line.Option("grain", 1), IsFaceted = line.Take("facets"),
            };
            line.End("melt", "line", "grain");
            parts.Add(part);
        }
        else if (parts.Count == 0)
            throw line.Error("the first shape needs a material");
        ReadShape(line.Part(line.Rest!), parts[^1]);
    }

    /// <summary>Takes over all parts of another model and hangs them on one bone.</summary>
    void UseOther(ScriptLine line)
    {
        var name = line.Word("the model to use");
        var swaps = new Dictionary<string, string>();
        // A replacement is itself looked up in this figure's own swaps. If the line puts red in
        // the place of cloth, and this figure has blue for red, the other model gets blue for
        // cloth.
        foreach (var (from, to) in line.Options)
            swaps[from] = Swaps.GetValueOrDefault(to, to);
        line.End([.. line.Options.Keys]);
        if (line.Rest == null)
            throw line.Error("the bone stands behind a '|'");

        var place = line.Part(line.Rest);
        var bone = place.Word("the bone");
        // The word is asked for first, so that it is taken from the line even if the bone is a
        // pair anyway.
        var isPair = place.Take("pair") || FindBones(bone).Length == 2;
        var (at, turn, size) = (place.Option("at", Vector3.Zero), place.Option("turn", Vector3.Zero) * (MathF.PI / 180), place.Option("size", 1f));
        place.End("at", "turn", "size");
        foreach (var side in isPair ? [1, -1] : (int[])[0])
        {
            // Each side needs a reader of its own, because the loop below changes the shapes
            // themselves and keeps them. Only the parts are taken over, not the bones or clips.
            var used = readOther(line, name, swaps);
            // The factors work from left to right: size, turn, move, and the mirror last, so that
            // the left copy has its place mirrored along with its form.
            var matrix = Matrix4x4.CreateScale(size * used.Size) * Matrix4x4.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z)
                * Matrix4x4.CreateTranslation(at) * Matrix4x4.CreateScale(side < 0 ? -1 : 1, 1, 1);
            foreach (var part in used.parts)
            {
                foreach (var shape in part.Shapes)
                {
                    shape.Bone = shape.SecondBone = BoneOf(place, bone, side);
                    shape.Placement *= matrix;
                    shape.Scale *= size * used.Size;
                }
                parts.Add(part);
            }
        }
    }

    int Tone(ScriptLine line, string name) => palette.Row(line, Swaps.GetValueOrDefault(name, name));

    void ReadShape(ScriptLine line, Part part)
    {
        var names = line.Word("the bone").Split('>');
        var kind = line.Word("the shape");
        // The numbers can be taken from the line only once, but a pair needs two shapes, so this
        // gives a function that makes a new one at each call.
        var make = ShapeMaker(line, kind);
        var isPair = line.Take("pair") || FindBones(names[0]).Length == 2;
        var turn = line.Option("turn", Vector3.Zero) * (MathF.PI / 180);
        // NaN stands for an option that was not given; the shape then turns about the middle of
        // its bounds.
        var about = line.Option("about", new Vector3(float.NaN));
        line.End("turn", "about");
        foreach (var side in isPair ? [1, -1] : (int[])[0])
        {
            var shape = make();
            if (part.Melt > 0 && !shape.CanMelt)
                throw line.Error($"a {kind} cannot melt");
            shape.Bone = BoneOf(line, names[0], side);
            // With a single name, first and last are the same, and both bones are one.
            shape.SecondBone = BoneOf(line, names[^1], side);
            var middle = float.IsNaN(about.X) ? (shape.Bounds.Lower + shape.Bounds.Upper) / 2 : about;
            // Moves the turning point to the origin, turns, moves back, and only then mirrors the
            // left side across X = 0.
            shape.Placement = Matrix4x4.CreateTranslation(-middle) * Matrix4x4.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z)
                * Matrix4x4.CreateTranslation(middle) * Matrix4x4.CreateScale(side < 0 ? -1 : 1, 1, 1);
            part.Shapes.Add(shape);
        }
    }

    static Func<Body> ShapeMaker(ScriptLine line, string kind)
    {
        switch (kind)
        {
            case "ball":
                var (centre, radius) = (line.Vector("the middle"), line.Float("the radius"));
                var more = Numbers(line);
                // Missing radii for Y and Z are the first one: 0.2 and 0.3 give 0.2, 0.3, 0.2.
                return () => new BallBody(centre, new Vector3(radius, more.Count > 0 ? more[0] : radius, more.Count > 1 ? more[1] : radius));
            case "box":
                var (middle, size) = (line.Vector("the middle"), line.Vector("width, height and depth"));
                var round = Numbers(line);
                return () => new BoxBody(middle, size, round.Count > 0 ? round[0] : 0.02f);
            case "lathe":
                var foot = line.Vector("the foot");
                var pairs = Pairs(line, 2);
                return () => new LatheBody(foot, [.. pairs.Select(pair => (pair.X, pair.Y))]);
            case "plate":
                var (place, thickness) = (line.Vector("the middle"), line.Float("the thickness"));
                var outline = Pairs(line, 3);
                return () => new PlateBody(place, thickness, outline);
            case "tube" or "cone" or "ribbon":
                var (start, end) = (line.Float("the first radius"), line.Float("the last radius"));
                // The thickness as a share of the larger radius: 0.05 with radii of 0.1 and 0.2
                // gives 0.25. The lower limit keeps two zero radii from dividing by zero.
                var flatness = kind == "ribbon" ? line.Float("the thickness") / MathF.Max(MathF.Max(start, end), 0.001f) : 1;
                var points = Points(line);
                return () => new TubeBody(points, start, end, flatness, kind != "cone");
            default:
                throw line.Error($"'{kind}' is no shape: ball, box, lathe, tube, cone, ribbon, plate");
        }
    }

    /// <summary>The numbers up to the next word.</summary>
    static List<float> Numbers(ScriptLine line)
    {
        var numbers = new List<float>();
        while (line.Peek is { } word && !char.IsLetter(word[0]))
            numbers.Add(line.Float("a number"));
        return numbers;
    }

    static Vector2[] Pairs(ScriptLine line, int least)
    {
        var numbers = Numbers(line);
        return numbers.Count % 2 == 0 && numbers.Count >= least * 2
            ? [.. numbers.Chunk(2).Select(pair => new Vector2(pair[0], pair[1]))]
            : throw line.Error($"this shape needs {least} or more pairs of numbers");
    }

    static Vector3[] Points(ScriptLine line)
    {
        var numbers = Numbers(line);
        return numbers.Count % 3 == 0 && numbers.Count >= 6
            ? [.. numbers.Chunk(3).Select(point => new Vector3(point[0], point[1], point[2]))]
            : throw line.Error("this shape needs two or more points of three numbers");
    }

    void StartClip(ScriptLine line)
    {
        var name = line.Word("the clip's name");
        if (line.Options.TryGetValue("like", out var other))
        {
            line.End("like");
            // Looked up before the old clip of the new name is removed, so a clip may build on an
            // earlier one of its own name.
            var known = clips.Find(known => known.Name == other) ?? throw line.Error($"there is no clip '{other}' above");
            clips.RemoveAll(old => old.Name == name);
            // The lists are copied, or tracks added to the new clip would also appear in the known
            // one. Length, loop and speed stay those of the known clip.
            clips.Add(clip = known with { Name = name, Tracks = [.. known.Tracks], Events = [.. known.Events] });
            return;
        }
        var length = line.Float("the clip's length");
        clip = new ClipDraft(name, length, line.Take("loop"), line.Options.GetValueOrDefault("speed"), [], []);
        line.End("speed");
        // ModelClip takes a loop's time modulo its length, which gives no number for 0.
        if (length <= 0)
            throw line.Error("a clip lasts longer than 0 seconds");
        clips.RemoveAll(known => known.Name == name);
        clips.Add(clip);
    }

    void ReadTrack(ScriptLine line, ClipDraft draft)
    {
        if (line.Take("at"))
        {
            draft.Events.Add(new ClipEvent(line.Float("the moment"), line.Word("the method"), line.HasMore ? line.Word("the argument") : null));
            line.End();
            return;
        }
        if (line.Take("mark"))
        {
            // A mark is an event with an empty method name and the mark as its argument.
            draft.Events.Add(new ClipEvent(line.Float("the moment"), "", line.Word("the mark")));
            line.End();
            return;
        }
        var bone = line.Word("the bone");
        var channelName = line.Word("move, turn, size or squash");
        // TryParse also accepts numbers, so '1' would pass for Turn without the test for a digit.
        if (!Enum.TryParse<ModelChannel>(channelName, true, out var channel) || char.IsDigit(channelName[0]))
            throw line.Error($"'{channelName}' is neither move, turn, size nor squash");
        line.End();
        if (line.Rest == null)
            throw line.Error("keys stand behind a '|'");

        var keys = line.Rest.Split('|').Select(text => ReadKey(line.Part(text), channel)).ToList();
        // ModelTrack divides by the time between two keys, so no two may be at the same moment.
        for (var i = 1; i < keys.Count; i++)
            if (keys[i].Time <= keys[i - 1].Time)
                throw line.Error("each key must come later than the one before");
        // Closes the loop with a copy of the first key. With a length of 1 and keys at 0 and 0.5,
        // one is added at 1. The way to it has the first key's easing, which has no other use.
        if (draft.IsLoop && keys[^1].Time < draft.Length)
            keys.Add(keys[0] with { Time = draft.Length + keys[0].Time });
        var found = FindBones(bone);
        if (found.Length == 0)
            throw line.Error($"there is no bone '{bone}'");
        // Keys for a pair are written for the right bone, and the side lets the left one mirror
        // them. If one bone of a pair is named by itself, such as handL, side 0 leaves its keys as
        // written.
        foreach (var number in found)
            draft.Tracks.Add(new ModelTrack(number, channel, found.Length == 2 ? bones[number].Side : 0, [.. keys]));
    }

    static ModelKey ReadKey(ScriptLine line, ModelChannel channel)
    {
        var time = line.Float("the key's time");
        var ease = "smooth";
        if (line.Peek is { } word && char.IsLetter(word[0]))
        {
            ease = line.Word("the easing");
            if (!ModelTrack.Eases.Contains(ease))
                throw line.Error($"'{ease}' is no easing: {string.Join(", ", ModelTrack.Eases)}");
        }
        var numbers = line.Floats();
        line.End();
        // One number fills all three axes, so a size of 1.2 grows evenly. Move and turn need three
        // numbers, squash just one, and size takes either.
        return new ModelKey(time, ease, (numbers.Count, channel) switch
        {
            (1, ModelChannel.Size or ModelChannel.Squash) => new Vector3(numbers[0]),
            (3, not ModelChannel.Squash) => new Vector3(numbers[0], numbers[1], numbers[2]),
            _ => throw line.Error(channel == ModelChannel.Squash ? "squash needs one number" : "a key needs three numbers"),
        });
    }
}
