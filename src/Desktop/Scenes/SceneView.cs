using System.Numerics;
using Platform;
using Platform.Models;

namespace Desktop.Scenes;

/// <summary>
/// How a scene is seen: the way to the eye, the way into the picture, the part of it that is drawn, the light, the ground that gets shadows, and
/// how wide the dark lines are, in pixels.
/// </summary>
readonly record struct SceneView(Vector3 Eye, Matrix4x4 ToClip, Rect Area, SceneLight Light, Vector4 Ground, float LineWidth);
