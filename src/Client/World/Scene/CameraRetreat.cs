using System.Numerics;
using Game.Worlds.Components.Enemies;
using Platform;

namespace Game.Worlds.Components;

/// <summary>
/// Carries the battle's camera, and steps back with it until everybody who fights is whole in the picture: a narrow window would cut the room at
/// both sides, and a large boss stands out of sight in a corner of any. It only ever adds to the distance that the camera has by itself.
/// </summary>
public sealed class CameraRetreat : Component
{
    float distance;

    public Camera Camera { get; init; } = null!;

    /// <summary>The parents of all figures that the camera keeps in sight.</summary>
    public Transform[] Fighters { get; init; } = [];

    /// <param name="share">How much of the way it takes now.</param>
    public void Move(float share)
    {
        var view = Camera.View;
        var needed = 0f;
        foreach (var group in Fighters)
            foreach (var child in group.Children)
                if (child.Object.Get<LevelCollideableActorComponent>()?.Skin is { } skin && child.Object.Get<PetFlightComponent>() == null)
                    needed = MathF.Max(needed, Needed(skin, view));

        distance += (needed - distance) * share;
        Transform.LocalPosition = Vector3.Transform(new Vector3(0, 0, -distance), Camera.Transform.LocalRotation);
    }

    float Needed(Renderer skin, in Matrix4x4 view)
    {
        var (figure, scale) = (skin.LocalBounds, skin.Transform.WorldScale);
        var seen = Vector3.Transform(Vector3.Transform(figure.Centre, skin.Transform.World), view);
        var reach = new Vector2(MathF.Abs(seen.X) + figure.Size.X * scale.X / 2, MathF.Abs(seen.Y) + figure.Size.Y * scale.Y / 2);
        var slope = MathF.Tan(Camera.FieldOfView * MathF.PI / 360);
        return MathF.Max(reach.X / (slope * Camera.Aspect), reach.Y / slope) - (seen.Z - distance);
    }
}
