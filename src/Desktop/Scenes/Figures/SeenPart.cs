using System.Numerics;
using Platform.Models;

namespace Desktop.Scenes;

/// <summary>Where the part that is being traced lies in the picture.</summary>
sealed class SeenPart
{
    /// <summary>For each corner its pixel, and as z the w by which that was divided.</summary>
    public Vector3[] Pixels { get; private set; } = [];

    /// <summary>For each triangle, whether it faces the eye.</summary>
    public bool[] IsFront { get; private set; } = [];

    /// <summary>The number of its first corner in the stream.</summary>
    public int FirstCorner { get; private set; }

    /// <summary>-1 when triangles that face the eye run clockwise in the picture, 1 when they are seen in a mirror.</summary>
    public float Front { get; set; }

    public void Begin(MeshPart part, int firstCorner)
    {
        FirstCorner = firstCorner;
        if (Pixels.Length < part.Vertices.Length)
            Pixels = new Vector3[part.Vertices.Length * 2];
        if (IsFront.Length < part.Triangles.Length)
            IsFront = new bool[part.Triangles.Length * 2];
    }
}
