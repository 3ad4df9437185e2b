using System.Numerics;

namespace Platform.Models;

/// <summary>Finds the edges of a part that can lie on its outline. Valleys never do: the skin beside them hides them.</summary>
static class Ridges
{
    /// <summary>Corners closer than this count as one.</summary>
    const float Closeness = 0.0002f;

    /// <summary>A valley as shallow as this sine may become a ridge when the figure bends.</summary>
    const float Shallow = 0.03f;

    public static MeshEdge[] Of(MeshVertex[] vertices, List<MeshTriangle> triangles)
    {
        var places = new Dictionary<Vector3, int>();
        int[] same = [.. vertices.Select((vertex, i) => FirstAt(Vector3.Round(vertex.Position / Closeness), i))];
        var waiting = new Dictionary<(int From, int To), (int Triangle, int Opposite)>();
        var ridges = new List<MeshEdge>();
        for (var i = 0; i < triangles.Count; i++)
        {
            var (a, b, c) = (same[triangles[i].A], same[triangles[i].B], same[triangles[i].C]);
            Meet(i, a, b, c);
            Meet(i, b, c, a);
            Meet(i, c, a, b);
        }
        return [.. ridges];

        int FirstAt(Vector3 place, int corner) => places.TryAdd(place, corner) ? corner : places[place];

        void Meet(int triangle, int from, int to, int opposite)
        {
            if (!waiting.Remove((to, from), out var other))
            {
                waiting[(from, to)] = (triangle, opposite);
                return;
            }
            var start = vertices[from].Position;
            var normal = Vector3.Cross(vertices[to].Position - start, vertices[opposite].Position - start);
            var beyond = vertices[other.Opposite].Position - start;
            if (Vector3.Dot(normal, beyond) <= Shallow * normal.Length() * beyond.Length())
                ridges.Add(new MeshEdge(from, to, triangle, other.Triangle));
        }
    }
}
