using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Short shakes that leave what they shake as it was.</summary>
public static class ShakerExtension
{
    static Motion? cameraShake;

    /// <summary>Shakes elements of the interface, also while the game stands still.</summary>
    public static void ShakeRectObjects(this Lifetime lifetime, params Transform[] transformsToShake)
    {
        foreach (var shaken in transformsToShake)
        {
            Motions.KillAll(shaken);
            var rotation = shaken.Rotation;
            Motions.Shake(shaken, 0.12f, new Vector3(0, 0, 20), 5, 25).On(MotionClock.Real).Killed(() => shaken.Rotation = rotation).ToLifetime(lifetime);
        }
    }

    /// <summary>Only one camera shake runs at a time; one that is asked for meanwhile is dropped.</summary>
    public static void CameraShake(this Lifetime lifetime, Camera currentCamera) =>
        Shake(lifetime, currentCamera.Transform, () => Motions.Shake(currentCamera.Transform, 0.3f, new Vector3(0.1f), 1, 1).Relative());

    /// <inheritdoc cref="CameraShake(Lifetime, Camera)"/>
    public static void CameraShake(this Lifetime lifetime, Camera currentCamera, float duration, float power) =>
        lifetime.CameraShake(currentCamera.Transform, duration, power);

    /// <summary>The same for what carries a camera.</summary>
    public static void CameraShake(this Lifetime lifetime, Transform shaken, float duration, float power) =>
        Shake(lifetime, shaken, () => Motions.Shake(shaken, duration, new Vector3(power), 10, 1).On(MotionClock.Real));

    static void Shake(Lifetime lifetime, Transform shaken, Func<Motion> shake)
    {
        if (cameraShake is { IsActive: true }) return;

        var rotation = shaken.Rotation;
        cameraShake = shake().Killed(() => shaken.Rotation = rotation).ToLifetime(lifetime);
    }
}
