using System.Numerics;
using Desktop.Gpu;
using Platform.Models;

namespace Desktop.Scenes;

/// <summary>How a scene is seen and lit.</summary>
/// <param name="Ground">The part of the ground that gets shadows: its lower corner, and one over its size.</param>
/// <param name="LineWidth">Of the dark lines, in pixels.</param>
readonly record struct SceneView(Viewpoint Viewpoint, SceneLight Light, Quality Quality, Vector4 Ground, float LineWidth)
{
    /// <summary>Lets a program draw next, and tells it what all programs of a scene know.</summary>
    public void Begin(ShaderProgram program)
    {
        program.Use();
        program.Set("toClip", Viewpoint.ToClip);
        program.Set("sun", Light.Sun);
        program.Set("ground", Ground);
        program.Set("shade", Light.Shade);
        program.Set("sunlight", Light.Sunlight);
        program.Set("rimLight", Light.Rim);
        program.Set("halo", Light.Halo);
        program.Set("haze", Light.Haze);
        program.Set("hazeRange", Light.HazeRange with { Y = 1 / (Light.HazeRange.Y - Light.HazeRange.X) });
        program.Set("corners", new Vector4(new Vector2(2) / Viewpoint.Size, Light.Corners, 0));
    }
}
