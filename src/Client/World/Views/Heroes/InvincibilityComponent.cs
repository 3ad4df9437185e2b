using Platform;

namespace Game.Worlds.Components;

/// <summary>The bubble round a hero whom nothing can hurt.</summary>
public sealed class InvincibilityComponent : LevelActorComponent
{
    const string Shield = "_Shield";
    const float StartShieldValue = 0.5f, EndShieldValue = -2;

    float duration = 1;

    public Renderer Bubble { get; init; } = null!;

    /// <summary>How long it takes to come and to go.</summary>
    public void Init(float seconds) => duration = seconds;

    public void ActivateInvincibility(bool isOn, Lifetime lifetime)
    {
        Motions.KillAll(Bubble.Material);
        Motions.Material(Bubble.Material, Shield, isOn ? EndShieldValue : StartShieldValue, duration).Ease(Ease.OutExpo).ToLifetime(lifetime);
    }

    public override void Reset()
    {
        base.Reset();
        Bubble.Material.Set(Shield, StartShieldValue);
    }
}
