using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.Worlds.Components;

/// <summary>The edges of the screen turn red and the camera trembles when the hero is hit.</summary>
public sealed class LevelDamageEffectComponent : LevelActorComponent
{
    public const string Play = "Play";

    const float ShakeSeconds = 0.25f, ShakePower = 0.5f;

    public Animator Animator { get; init; } = null!;

    public void Init(Lifetime lifetime, Transform camera)
    {
        Animator.Trigger(Play);
        lifetime.CameraShake(camera, ShakeSeconds, ShakePower);
    }
}
