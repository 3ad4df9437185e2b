using System.Numerics;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Platform;
using Platform.Effects;
using Platform.Models;

namespace Game.Worlds.Components.Enemies;

/// <summary>
/// A monster, hazard, boss, character or pet. The engine says how many ticks a wind-up or a leap takes, and the clip is played just so
/// fast that its blow falls on that tick.
/// </summary>
public class LevelEnemyComponent : LevelCollideableActorComponent, IRehearsed
{
    /// <summary>How far flames and poison colour the skin: the figure must stay known by its own colour.</summary>
    const float WeaknessStrength = 0.5f;

    /// <summary>
    /// A life bar clears a figure of this height by itself. Figures lean back, but the bar's anchor doesn't: for a taller figure,
    /// it must rise by more than the difference.
    /// </summary>
    const float LifeBarClearance = 1.05f, LifeBarLift = 1.45f;

    /// <summary>A running enemy's body rises by up to this much. That does not lift the bar: it would tremble.</summary>
    const float CalmHop = 0.15f;

    static readonly Colour frozenTint = new(0, 1, 1);

    readonly TriggerQueue triggers = new();
    float lifeBarHeight;
    bool isFreezed, isDead;

    public Animator? Animator { get; set; }
    public EnemyType CurrentType { get; set; }

    /// <summary>It does not turn along its way.</summary>
    public bool FixedRotation { get; init; }

    public IReadOnlyDictionary<string, AnimationCue> Cues { get; set; } = new Dictionary<string, AnimationCue>();

    /// <summary>How much larger than a common monster it is; what is shown on it grows by as much.</summary>
    public float Bulk { get; set; } = 1;

    /// <summary>The height of its figure, before the view is scaled.</summary>
    public float Height { get; set; } = 1;

    /// <summary>The number of the bone that carries all of it; -1 for a figure without one.</summary>
    public int Body { get; set; } = -1;

    /// <summary>The point that the life bar follows.</summary>
    public Transform LifeBarAnchor { get; set; } = null!;

    /// <summary>Where hits show: on the side of its body that the camera sees.</summary>
    public Vector3 HitPoint => Transform.Position + new Vector3(0, 0.6f, -0.3f) * Bulk;

    /// <summary>The camera that introduces this boss stands where the two values below say.</summary>
    public bool UseBossIntroPosition { get; init; }

    public Vector3 BossIntroPosition { get; init; }
    public Vector3 BossIntroRotation { get; init; }

    protected override Colour? LastingTint => isFreezed ? frozenTint : null;

    public virtual void Init() { }

    /// <summary>Scales it, and lifts its life bar clear of its head.</summary>
    public void SetScale(float scale)
    {
        Transform.LocalScale = new Vector3(scale);
        lifeBarHeight = (Height * scale - LifeBarClearance) * LifeBarLift / scale;
        LiftLifeBar();
    }

    public Clip? PlayAnimation(string trigger)
    {
        triggers.Add(trigger);
        return GetClipInfo(trigger);
    }

    public Clip? PlayAnimation(AnimStateEnemy state) => PlayAnimation(state.ToString());

    public virtual Clip? PlayRunAnimation() => PlayAnimation(AnimStateEnemy.Run);

    public virtual Clip? PlayIdleAnimation() => PlayAnimation(AnimStateEnemy.Idle);

    public virtual void PlayAnimationWithScale(string trigger, int ticks, int ticksPerSecond)
    {
        if (ticks < 1 || PlayAnimation(trigger) is not { } clip)
            return;

        Cues.GetValueOrDefault(trigger)?.Effect?.Get<Effect>()?.Countdown = ticks / (float)ticksPerSecond;
        var speed = clip.SpeedFor(ticks, ticksPerSecond);
        Animator!.Set(ClipTiming.PrepareToAttack, speed > float.Epsilon ? speed : 1);
    }

    public virtual void PlayAnimationWithScale(AnimStateEnemy state, int ticks, int ticksPerSecond) =>
        PlayAnimationWithScale(state.ToString(), ticks, ticksPerSecond);

    public virtual void PlayAnimationWithScale(Animation cue, int ticks, int ticksPerSecond) => PlayAnimationWithScale(cue.ToString(), ticks, ticksPerSecond);

    /// <summary>Plays a cue of the enemy's behaviour.</summary>
    public virtual void PlayAnimationNode(Animation cue, int ticks, int ticksPerSecond) => PlayAnimationWithScale(cue.ToString(), ticks, ticksPerSecond);

    /// <summary>Takes the first pose of its entrance before it is drawn for the first time.</summary>
    public virtual void Appear()
    {
        if (!AnimatorContainsState(AnimStateEnemy.Appear))
            return;

        Animator!.Play(nameof(AnimStateEnemy.Appear));
        Animator.Advance(0);
    }

    public bool AnimatorContainsState(AnimStateEnemy state) => Animator?.Triggers.Contains(state.ToString()) == true;

    public Clip? GetClipInfo(string trigger) => Animator?.Triggers.Contains(trigger) == true ? Animator.FindClipOrLog(trigger) : null;

    public float GetLengthClip(AnimStateEnemy state)
    {
        if (Animator?.FindClip(state.ToString()) is { } clip)
            return clip.Length;

        Log.Write(LogType.Error, "clip == null");
        return 0;
    }

    public Vector3 GetHideObjectPosition() => Transform.LocalPosition + (HideObject?.Transform.LocalPosition ?? Vector3.Zero);

    /// <summary>Turns the skin to ice, or back.</summary>
    public void SetSkinColor(Weakness weakness)
    {
        isFreezed = weakness.IsFreeze();
        Skin?.Material.Set("_Frozen", isFreezed ? 1 : 0);
        ShowLastingTint();
    }

    public void SetBurning(bool isBurning) => Skin?.Material.Set("_Burning", isBurning ? WeaknessStrength : 0);

    public void SetPoisoned(bool isPoisoned) => Skin?.Material.Set("_Poisoned", isPoisoned ? WeaknessStrength : 0);

    /// <summary>Begins to die and tells with which clip, or that there is none. Kinds that take themselves away don't call back.</summary>
    public virtual void Die(Action<Clip?> callback)
    {
        const string death = nameof(AnimStateEnemy.Death);
        isDead = true;
        var clip = GetClipInfo(death);
        if (clip != null)
        {
            Animator!.Play(death);
            PlayCue(death);
        }
        callback(clip);
    }

    public void SelfDestroy() => Dispose();

    public override void Reset()
    {
        isDead = isFreezed = false;
        base.Reset();
        triggers.Clear();
        SetSkinColor(default(Weakness));
        SetBurning(false);
        SetPoisoned(false);
        foreach (var cue in Cues.Values)
            cue.Effect?.Active = false;
        if (Animator == null)
            return;

        Animator.Speed = 1;
        Animator.RealTime = false;
    }

    public override void Update()
    {
        base.Update();
        LiftLifeBar();
        if (!isDead && Animator is { ActiveAndEnabled: true } && triggers.SetNext(Animator) is { } trigger)
            PlayCue(trigger);
    }

    void IRehearsed.Rehearse()
    {
        SetSkinDamageColor();
        foreach (var cue in Cues.Values)
            cue.Effect?.Active = true;
    }

    /// <summary>Plays its death and goes when that is over, without smoke.</summary>
    protected void FadeAway() => Dispose(PlayAnimation(AnimStateEnemy.Death)?.Length ?? 0);

    /// <summary>In a leap only the clip lifts and stretches the figure, not the view.</summary>
    void LiftLifeBar()
    {
        var hop = 0f;
        if (Body >= 0 && Skin is ModelRenderer { Figure: { } figure })
            hop = Vector3.Transform(new Vector3(0, Height / figure.Model.Size, 0), figure.Skin[Body]).Y * figure.Model.Size - Height;
        LifeBarAnchor.LocalPosition = new Vector3(0, lifeBarHeight + MathF.Max(hop - CalmHop, 0) * LifeBarLift, 0);
    }

    void PlayCue(string trigger)
    {
        if (!Cues.TryGetValue(trigger, out var cue))
            return;

        BattleSounds.Play(cue.Sound, Transform.Position.X);
        cue.Effect?.Active = false;
        cue.Effect?.Active = true;
    }
}
