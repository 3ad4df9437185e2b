using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Shakes transforms for a moment and leaves them where they were.</summary>
public static class ShakerExtension
{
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

    /// <summary>
    /// Shakes the object that carries the camera, since other code turns the camera itself meanwhile. Requests
    /// are dropped while the carrier already shakes.
    /// </summary>
    public static void CameraShake(this Lifetime lifetime, Camera currentCamera) =>
        Shake(lifetime, CarrierOf(currentCamera), shaken => Motions.Shake(shaken, 0.3f, new Vector3(0.1f), 1, 1));

    /// <inheritdoc cref="CameraShake(Lifetime, Camera)"/>
    public static void CameraShake(this Lifetime lifetime, Camera currentCamera, float duration, float power) =>
        lifetime.CameraShake(CarrierOf(currentCamera), duration, power);

    /// <summary>Shakes the object that carries a camera.</summary>
    public static void CameraShake(this Lifetime lifetime, Transform carrier, float duration, float power) =>
        Shake(lifetime, carrier, shaken => Motions.Shake(shaken, duration, new Vector3(power), 10, 1).On(MotionClock.Real));

    static Transform CarrierOf(Camera camera) => camera.Transform.Parent ?? camera.Transform;

    static void Shake(Lifetime lifetime, Transform carrier, Func<Transform, Motion> shake)
    {
        if (Motions.IsMoved(carrier))
            return;

        var rotation = carrier.Rotation;
        shake(carrier).Killed(() => carrier.Rotation = rotation).ToLifetime(lifetime);
    }
}
