using System.Numerics;

namespace Platform.Models;

/// <summary>Reads the lines of one block into a draft.</summary>
/// <param name="swaps">Materials that stand in for those that the lines name.</param>
sealed class ModelReader(ModelBook book, ModelDraft draft, Dictionary<string, string> swaps)
{
    ClipReader? clip;

    /// <summary>Where the flat drawings of paint lie: they are thrown from there onto the skin, along z.</summary>
    Matrix4x4 sheet = Matrix4x4.Identity;

    public void Read(ScriptLine line)
    {
        if (line.Take("clip"))
            clip = new ClipReader(draft, line);
        else if (clip != null)
            clip.Read(line);
        else if (line.Rest == null)
            ReadSetting(line);
        else if (line.Take("use"))
            Use(line);
        else if (line.Take("stamp"))
            Stamp(line);
        else
            ReadPart(line);
    }

    void ReadSetting(ScriptLine line)
    {
        if (line.Take("bone"))
            draft.Skeleton.Read(line);
        else if (line.Take("sheet"))
        {
            var middle = line.Vector("the sheet's middle");
            sheet = Turn(line) * Matrix4x4.CreateTranslation(middle);
            line.End("turn");
        }
        else if (line.Take("lean"))
        {
            draft.Leans = true;
            line.End();
        }
        else
            throw line.Error("a part needs a '|' before its shape");
    }

    void ReadPart(ScriptLine line)
    {
        var shape = line.Part(line.Rest!);
        var isPaint = BodyReader.IsPaint(shape.Peek);
        if (line.HasMore)
            draft.Parts.Add(NewPart(line, isPaint));
        else if (draft.Parts.Count == 0 || draft.Parts[^1].Style.IsPaint != isPaint)
            throw line.Error("this shape begins a part and needs a material");

        if (isPaint)
            ReadPaint(shape, draft.Parts[^1]);
        else
            ReadSolid(shape, draft.Parts[^1]);
    }

    PartDraft NewPart(ScriptLine line, bool isPaint)
    {
        var tones = line.Word("the material").Split('>').Select(name => book.Palette.Row(line, swaps.GetValueOrDefault(name, name))).ToList();
        var style = new PartStyle(tones.Count > 1 ? book.Palette.Gradient(tones[0], tones[1]) : tones[0])
        {
            IsGradient = tones.Count > 1,
            IsPaint = isPaint,
            IsFaceted = line.Take("facets"),
            Line = isPaint ? 0 : line.Option("line", 1),
            Gloss = Math.Clamp(line.Option("gloss", 0), 0, 1),
            Moods = MoodsOf(line, "when", Moods.Any) & ~MoodsOf(line, "unless", 0),
        };
        var part = new PartDraft(style, line.Option("melt", 0), line.Option("grain", 1)) { IsUnmirrored = line.Take("unmirrored") };
        line.End("melt", "line", "gloss", "grain", "when", "unless");
        return part.Grain >= 0.2f ? part : throw line.Error("the finest grain is .2");
    }

    static Moods MoodsOf(ScriptLine line, string option, Moods missing) => line.Options.TryGetValue(option, out var names)
        ? names.Split(',').Aggregate((Moods)0, (moods, name) => moods | line.Part(name).Choice<Moods>())
        : missing;

    void ReadSolid(ScriptLine line, PartDraft part)
    {
        var bones = line.Word("the bone").Split('>');
        var kind = line.Peek;
        var body = BodyReader.ReadSolid(line);
        if (part.Melt > 0 && !body.CanMelt)
            throw line.Error($"a {kind} cannot melt");
        var isPair = line.Take("pair") || draft.Skeleton.All(line, bones[0]).Length == 2;
        var about = line.Option("about", body.Middle);
        var turn = Matrix4x4.CreateTranslation(-about) * Turn(line) * Matrix4x4.CreateTranslation(about);
        line.End(body is PadBody ? ["turn", "about", "curl"] : ["turn", "about"]);
        foreach (var side in Skeleton.Sides(isPair))
            part.Bodies.Add(body.Placed(turn * Skeleton.Mirror(side), draft.Skeleton.One(line, bones[0], side), draft.Skeleton.One(line, bones[^1], side)));
    }

    void ReadPaint(ScriptLine line, PartDraft part)
    {
        var body = BodyReader.ReadPaint(line);
        var isPair = line.Take("pair");
        var tilt = Matrix4x4.CreateRotationZ(float.DegreesToRadians(line.Option("tilt", 0)), body.Middle);
        line.End("tilt");
        if (part.Melt > 0)
            throw line.Error("paint cannot melt");
        foreach (var side in Skeleton.Sides(isPair))
            part.Bodies.Add(body.Placed(tilt * sheet * Skeleton.Mirror(side), 0, 0));
    }

    /// <summary>Hangs all parts of another model on one bone. Those on its later bones go to this model's bones of the same name, if there are any.</summary>
    void Use(ScriptLine line)
    {
        var place = line.Part(line.Rest!);
        var bone = place.Word("the bone");
        var isPair = place.Take("pair") || draft.Skeleton.All(line, bone).Length == 2;
        var matrix = Matrix4x4.CreateScale(place.Option("size", 1)) * Turn(place) * Matrix4x4.CreateTranslation(place.Option("at", Vector3.Zero));
        place.End("at", "turn", "size");
        TakeOver(line, matrix, isPair, side => draft.Skeleton.One(line, bone, side));
    }

    /// <summary>Takes over the paint of another model, such as an eye, onto the sheet.</summary>
    void Stamp(ScriptLine line)
    {
        var place = line.Part(line.Rest!);
        var (x, y, size) = (place.Float("the place"), place.Float("the place"), place.Float("the size"));
        var isPair = place.Take("pair");
        var tilt = Matrix4x4.CreateRotationZ(float.DegreesToRadians(place.Option("tilt", 0)));
        place.End("tilt");
        TakeOver(line, Matrix4x4.CreateScale(size) * tilt * Matrix4x4.CreateTranslation(x, y, 0) * sheet, isPair, _ => 0);
    }

    void TakeOver(ScriptLine line, Matrix4x4 place, bool isPair, Func<int, int> boneOn)
    {
        var other = book.Draft(line, line.Word("the model's name"), book.Swaps(line, swaps));
        line.End([.. line.Options.Keys]);
        foreach (var side in Skeleton.Sides(isPair))
            foreach (var part in other.Parts)
            {
                var matrix = Matrix4x4.CreateScale(other.Size) * Skeleton.Mirror(part.IsUnmirrored ? side : 0) * place * Skeleton.Mirror(side);
                var copy = new PartDraft(part.Style, part.Melt, part.Grain);
                copy.Bodies.AddRange(part.Bodies.Select(body => body.Placed(matrix, Namesake(body.Bone, side), Namesake(body.SecondBone, side))));
                draft.Parts.Add(copy);
            }

        int Namesake(int bone, int side) =>
            bone > 0 && draft.Skeleton.Bones.FindIndex(own => own.Name == other.Skeleton.Bones[bone].Name) is >= 0 and var found ? found : boneOn(side);
    }

    static Matrix4x4 Turn(ScriptLine line)
    {
        var angles = Vector3.DegreesToRadians(line.Option("turn", Vector3.Zero));
        return Matrix4x4.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
    }
}
