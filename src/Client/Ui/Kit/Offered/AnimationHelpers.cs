using Platform;

namespace Game.UI;

/// <summary>Offered to templates: gives several animators one speed, whenever it is another.</summary>
public sealed class AnimatorSpeedBehaviour : Component, IUpdate
{
    float applied;

    public Animator?[] Animators { get; init; } = [];
    public float Speed { get; set; } = 1;

    public void Update()
    {
        if (Speed == applied)
            return;

        applied = Speed;
        foreach (var animator in Animators)
            animator.Live()?.Speed = Speed;
    }
}

/// <summary>Offered to templates: plays one clip of the player beside it whenever it is enabled, and then loops another.</summary>
public sealed class Spine_animation_loop : Component
{
    public string startAnimaion = "", loopedAnimation = "";

    protected override void OnEnabled()
    {
        if (Object.Get<ClipPlayer>() is not { } player)
            return;

        player.Play(startAnimaion);
        player.Queue(loopedAnimation, loop: true);
    }
}

/// <summary>Offered to templates: makes its object higher by a random share whenever it is enabled.</summary>
public sealed class RandomScale : Component
{
    public float minVal = 1, maxVal = 1;

    protected override void OnEnabled() => Transform.LocalScale = new(1, 1 + float.Lerp(minVal, maxVal, Random.Shared.NextSingle()), 1);
}

/// <summary>Offered to templates: gives shaders the time.</summary>
public sealed class ShaderTimeComponent : Component, IUpdate
{
    public const string TimeParam = "_TimeParam";

    public void Update() => Material.SetGlobal(TimeParam, new System.Numerics.Vector4(Clock.Now % 10, Clock.Now % 1, MathF.Sin(Clock.Now), 0));
}
