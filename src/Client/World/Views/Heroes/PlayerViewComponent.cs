using Kalvo.Engine.Descriptions.Weapons;
using Platform;

namespace Game.Worlds.Components;

/// <summary>The figure of a hero in a battle: her weapon, her ring, the dust of her steps, and clips that keep time with the engine.</summary>
public sealed class PlayerViewComponent : Component, IUpdate
{
    /// <summary>The animator's parameter for the speed of the run clips, and the cells a second that their feet cover at 1.</summary>
    const string Stride = "Stride";
    const float StrideSpeed = 3.8f, SlowestStride = 0.7f;

    /// <summary>For an attack whose release lies at its very beginning.</summary>
    const float FallbackSpeed = 0.25f;

    const float EntranceSpeed = 2.2f;

    readonly TriggerQueue triggers = new();
    WeaponType? currentWeapon;
    float entranceLeft;

    public Animator Animator { get; init; } = null!;
    public PlayerWeapon[] PlayerWeapons { get; init; } = [];
    public SceneObject? FloorHightlight { get; init; }
    public Particles? SandParticleSystem { get; init; }

    /// <summary>Its children are the rings, in the order of <see cref="Components.AuraView"/>.</summary>
    public Transform AuraContainer { get; init; } = null!;

    public AuraView AuraView
    {
        get;
        set
        {
            field = value;
            foreach (var (index, aura) in AuraContainer.Children.Index())
                aura.Object.Active = index == (int)value;
        }
    } = AuraView.None;

    bool HoldsBow => currentWeapon == WeaponType.Bow;

    public void SetWeapon(WeaponType weapon)
    {
        if (currentWeapon == weapon)
            return;

        PlayerWeapon.ShowOnly(PlayerWeapons, weapon);
        currentWeapon = weapon;
    }

    public void SetHightlight(bool isShown) => FloorHightlight?.Active = isShown;

    public void PlayAnimation(AnimStatePlayer state)
    {
        if (state != AnimStatePlayer.None)
            triggers.Add(state.ToString());
    }

    /// <summary>Plays it at once, before all that waits.</summary>
    public void PlayAdditiveAnimation(AnimStatePlayer state)
    {
        Animator.Trigger(state.ToString());
        Animator.Advance(0);
    }

    /// <summary>
    /// She drops in, or rises. The engine lets her shoot a moment later, so it is played fast, and only running ends it before the given
    /// seconds are over.
    /// </summary>
    public void PlayEntrance(AnimStatePlayer state, float seconds)
    {
        PlayAdditiveAnimation(state);
        Animator.Speed = EntranceSpeed;
        entranceLeft = seconds;
    }

    public void PlayRunAnimation()
    {
        entranceLeft = 0;
        PlayAnimation(HoldsBow ? AnimStatePlayer.RunBow : AnimStatePlayer.RunThrow);
    }

    public void PlayPrepareRunAnimation() => PlayAnimation(HoldsBow ? AnimStatePlayer.PrepareRunBow : AnimStatePlayer.PrepareRunThrow);

    /// <summary>She lets go in the tick in which the engine shoots.</summary>
    public void PlayAttackAnimation(int ticks, int ticksPerSecond, bool isFirstAttack)
    {
        var state = isFirstAttack
            ? HoldsBow ? AnimStatePlayer.AttackBowBegin : AnimStatePlayer.AttackThrowBegin
            : HoldsBow ? AnimStatePlayer.AttackBowCircle : AnimStatePlayer.AttackThrowCircle;
        PlayAnimation(state);
        if (ticks < 1 || Animator.FindClip(state.ToString()) is not { } clip)
            return;

        var speed = clip.SpeedFor(ticks, ticksPerSecond);
        Animator.Set(ClipTiming.PrepareToAttack, speed > 0 ? speed : FallbackSpeed);
    }

    /// <summary>Lets her feet keep up with the ground, at so many cells a second.</summary>
    public void MatchStride(float speed) => Animator.Set(Stride, MathF.Max(speed / StrideSpeed, SlowestStride));

    /// <summary>Tells the clip of a state and the delay before it begins; without a clip, that there is none.</summary>
    public void ListenClipInfoChanged(AnimStatePlayer state, Action<Clip?, float> callback) => callback(Animator.FindClipOrLog(state.ToString()), 0);

    public void Empty() { }

    public void Update()
    {
        entranceLeft -= Clock.FrameTime;
        if (entranceLeft > 0)
            return;

        Animator.Speed = 1;
        if (triggers.SetNext(Animator) is not { } trigger)
            return;
        if (trigger is nameof(AnimStatePlayer.RunBow) or nameof(AnimStatePlayer.RunThrow))
        {
            SandParticleSystem?.Enabled = true;
            SandParticleSystem?.Play();
        }
        else
        {
            SandParticleSystem?.Stop();
        }
    }

    /// <summary>Particles that are enabled begin by themselves, and she begins standing.</summary>
    protected override void OnEnabled() => SandParticleSystem?.Enabled = false;

    protected override void OnDisabled()
    {
        triggers.Clear();
        entranceLeft = 0;
    }
}
