using System.Numerics;

namespace Platform.Models;

/// <summary>
/// A flat drawing that is thrown along z onto the last solid part: eyes, mouths, spots, seams. It takes light and bones from the skin under it,
/// and so looks painted on.
/// </summary>
abstract class Paint(Way way, ScriptLine source) : Body
{
    /// <summary>Faces are looked at closely, so paint is finer than the skin.</summary>
    const float Fineness = 0.8f;

    protected Way Way { get; } = way;

    public override (Vector3, Vector3) Bounds => Way.Bounds;

    public override void AddTo(MeshMaker mesh, float grain) => Build(mesh, grain);

    protected override void Build(MeshMaker mesh, float grain)
    {
        var rings = Rings(grain * Fineness / MathF.Sqrt(Scale), longest: grain / Scale);
        var skin = new PaintedSkin(mesh.LastSolid, Placement, [.. rings.SelectMany(ring => ring)]);
        if (skin.IsMissed)
        {
            mesh.StrayPaint ??= source;
            return;
        }
        var first = mesh.TriangleCount;
        mesh.Join([.. rings.Select(ring => ring.Select(point => mesh.Add(skin.Under(point))).ToArray())]);
        mesh.TurnTowards(Vector3.TransformNormal(Vector3.UnitZ, Placement), first);
    }

    /// <summary>The drawing as rings of points that are joined one to the next; no edge is above the longest, so that it can follow a curved skin.</summary>
    protected abstract List<Vector3[]> Rings(float grain, float longest);
}

/// <summary>A filled outline. Its centre must see all of it.</summary>
sealed class PatchPaint(Way outline, ScriptLine source) : Paint(outline, source)
{
    protected override List<Vector3[]> Rings(float grain, float longest)
    {
        var (edge, centre) = (Way.Closed(grain, longest), Way.Centre);
        var count = (int)MathF.Ceiling(edge.Max(point => Vector3.Distance(point, centre)) / longest);
        return [[centre], .. Enumerable.Range(1, count).Select(ring => edge.Select(point => Vector3.Lerp(centre, point, ring / (float)count)).ToArray())];
    }
}

/// <summary>A line with round ends, whose radius runs from one to another.</summary>
sealed class StrokePaint(float start, float end, Way way, ScriptLine source) : Paint(way, source)
{
    protected override List<Vector3[]> Rings(float grain, float longest)
    {
        var line = Way.Open(grain, longest);
        var shares = Way.Shares(line);
        var rungs = line.Select((point, i) => Rung(point, Way.Direction(line, i), float.Lerp(start, end, shares[i])));
        return [.. End(0, -1, start).Reverse(), .. rungs, .. End(line.Count - 1, 1, end)];

        IEnumerable<Vector3[]> End(int at, int outwards, float radius)
        {
            var forward = Way.Direction(line, at);
            return Quarter(radius, grain).Select(arc => Rung(line[at] + forward * (outwards * radius * arc.Y), forward, radius * arc.X));
        }
    }

    static Vector3[] Rung(Vector3 middle, Vector3 forward, float radius)
    {
        var aside = Vector3.Cross(forward, Vector3.UnitZ) * radius;
        return [middle - aside, middle + aside];
    }
}
