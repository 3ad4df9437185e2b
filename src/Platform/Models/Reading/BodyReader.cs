using System.Numerics;

namespace Platform.Models;

/// <summary>Reads the name of a shape and its numbers.</summary>
static class BodyReader
{
    public static bool IsPaint(string? kind) => kind is "spot" or "stroke" or "patch";

    public static Body ReadSolid(ScriptLine line) => line.Word("the shape") switch
    {
        "ball" => new BallBody(line.Vector("the middle"), Radii(line)),
        "box" => new BoxBody(line.Vector("the middle"), line.Vector("width, height and depth"), NumberOr(line, 0.02f)),
        "ring" => new RingBody(line.Vector("the middle"), Size(line, "the radius"), Size(line, "the thickness")),
        "lathe" => new LatheBody(line.Vector("the foot"), Way(line, 2, 2), line.Take("round")),
        "plate" => new PlateBody(line.Vector("the middle"), Size(line, "the thickness"), Way(line, 2, 3)),
        "pad" => new PadBody(line.Vector("the middle"), Size(line, "the thickness"), Way(line, 2, 3), line.Option("curl", 0)),
        ("tube" or "cone" or "ribbon") and var kind => Tube(line, kind),
        var other => throw line.Error($"'{other}' is no shape: ball, box, ring, lathe, tube, cone, ribbon, plate, pad"),
    };

    public static Body ReadPaint(ScriptLine line) => line.Word("the shape") switch
    {
        "spot" => new PatchPaint(Oval(new Vector3(line.Float("the middle"), line.Float("the middle"), 0), Radii(line)), line),
        "patch" => new PatchPaint(Way(line, 2, 3), line),
        _ => new StrokePaint(line.Float("the first radius"), line.Float("the last radius"), Way(line, 2, 2), line),
    };

    static Way Oval(Vector3 middle, Vector3 radii)
    {
        const int points = 4;
        return new Way([.. Enumerable.Range(0, points).Select(i => new Way.Point(middle + Body.Around(i, points) * radii, IsCorner: false))]);
    }

    static TubeBody Tube(ScriptLine line, string kind)
    {
        var (start, end) = (line.Float("the first radius"), line.Float("the last radius"));
        if (MathF.Min(start, end) < 0 || start + end == 0)
            throw line.Error("no radius may be below 0, and one must be above");
        var flatness = kind == "ribbon" ? Size(line, "the thickness") / MathF.Max(start, end) : 1;
        return new TubeBody(Way(line, 3, 2), start, end, flatness, hasRoundEnds: kind != "cone");
    }

    static Vector3 Radii(ScriptLine line)
    {
        var first = Size(line, "the radius");
        return new Vector3(first, NumberOr(line, first), NumberOr(line, first));
    }

    static float NumberOr(ScriptLine line, float missing) => line.HasNumber ? line.Float("a number") : missing;

    static float Size(ScriptLine line, string meaning) => line.Float(meaning) is > 0 and var size ? size : throw line.Error($"{meaning} must be above 0");

    /// <summary>Points of two or three numbers; a "!" behind one makes it a corner, and "half" behind all goes on through their mirror images.</summary>
    static Way Way(ScriptLine line, int numbers, int least)
    {
        var points = new List<Way.Point>();
        while (line.HasNumber)
        {
            var place = Vector3.Zero;
            for (var i = 0; i < numbers; i++)
                place[i] = line.HasNumber ? line.Float("a number") : throw line.Error($"each point of this shape has {numbers} numbers");
            if (points.Count > 0 && points[^1].Place == place)
                throw line.Error("the same point stands twice in a row");
            points.Add(new Way.Point(place, line.Take("!")));
        }
        if (line.Take("half"))
            points.AddRange([.. points.Where(point => point.Place.X != 0).Reverse().Select(Mirrored)]);
        return points.Count >= least ? new Way([.. points]) : throw line.Error($"this shape needs {least} or more points");

        static Way.Point Mirrored(Way.Point point) => point with { Place = point.Place with { X = -point.Place.X } };
    }
}
