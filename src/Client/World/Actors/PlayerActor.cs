using System.Numerics;
using Game.Presets;
using Game.UI.Base.Components;
using Game.UI.Components;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using Platform;
using Platform.Models;

namespace Game.Worlds;

/// <summary>The hero. One who is revived is a new entity of the engine, and so a new actor.</summary>
public sealed class PlayerActor : LivingActor
{
    /// <summary>How long it takes until her feet are on the ground, when she arrives and when she is revived.</summary>
    const float DroppingSeconds = 0.2f, RisingSeconds = 0.48f;

    /// <summary>The colour of her ring. Bosses are so large that she is lost behind them.</summary>
    static readonly Colour behindBoss = Colour.Parse("#5CE8FF");

    [Inject] readonly CircleAbilityEffectsPreset circleEffects = null!;
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly WorldLootDepositor lootDepositor = null!;
    [Inject] readonly AudioController audio = null!;

    readonly Dictionary<CircleAbilityEffect, SmoothWalkShieldController> shields = [];
    readonly List<int> turningTimers = [];
    HeroFigure? figure;
    RingTargetComponent? ringTarget;
    LevelActorComponent? currentTarget;
    LevelDamageEffectComponent? damageEffect;
    InvincibilityComponent? invincibility;
    bool? toldImmortal, isImmortal;
    Signal onDie = null!;

    public PlayerIndex PlayerIndex { get; set; }
    public UserId UserId { get; set; }
    public Weapon Weapon { get; set; }
    public Armor[] Armors { get; set; } = [];
    public Totem[] Totems { get; set; } = [];
    public Pet[] Pets { get; set; } = [];

    public override LevelActorComponent? ActorComponent => figure?.View;

    /// <summary>Her death has played to its end.</summary>
    public ISignalSubsribe OnDie => onDie;

    /// <summary>The health of the player's own hero belongs to the session; from now on she follows that, until it ends.</summary>
    public void InitializeSessionController(SessionHealthController session)
    {
        session.TotalHealthChanged.Subscribe(Lifetime, total =>
        {
            if (!session.IsWaitingForInit)
                TotalHealth = total;
        });
        session.HealthChanged.Subscribe(Lifetime, health =>
        {
            if (!session.IsWaitingForInit)
                Health = health;
        });
    }

    /// <summary>The engine counts what circles round her in pairs.</summary>
    public void SetShield(CircleAbilityBaseOutput output)
    {
        var effect = PlayerPassiveAbilityToCircleAbilityEffectConverter.Instance.Convert(output.Ability);
        if (figure != null)
            shields[effect].SmoothFollowUpdate(output.Count * 2, output.Angle, output.Distance, figure.View.Transform);
    }

    /// <summary>Each perk that can protect her tells its own state in every tick. What the last one tells is true, and only that is shown.</summary>
    public void ActivateImmortal(bool isActive, float remainingSeconds)
    {
        if (toldImmortal == null)
            Time.Execute(ShowImmortality, ticks: 1);
        toldImmortal = isActive;
    }

    /// <summary>The marker that she puts on the enemy at whom she aims.</summary>
    public LevelActorComponent? GetCurrentTarget()
    {
        if (currentTarget != null || !MiscEffects.TryGetObject(MiscWorldEffectKind.Target, out var template))
            return currentTarget;

        currentTarget = (LevelActorComponent)Factory.Instantiate(template, Roots.Enemies);
        currentTarget.SetActive(false);
        return currentTarget;
    }

    public void ShowLevelUp()
    {
        ShowEffect(VisualEffects.LevelUp);
        BattleSounds.Play(AudioId.Hero_levelUp);
    }

    public void AbilityAdded(PlayerPassiveAbility ability)
    {
        if (World.Step.Category == ChapterStepCategory.Angels)
            ShowEffect(VisualEffects.AbilityAdded);
    }

    /// <summary>She rises from where she fell.</summary>
    public void ShowReviveEffect()
    {
        figure?.View.SetActive(true);
        figure?.Model.PlayEntrance(AnimStatePlayer.Revive, RisingSeconds);
        ShowEffect(VisualEffects.PlayerRevive);
    }

    public void ShowHpAddedEffect() => ShowEffect(VisualEffects.HpAdded);

    /// <summary>Her bow glints, wherever she looks.</summary>
    public void ShowCriticalEffect()
    {
        const VisualEffects kind = VisualEffects.CriticalAttackEffect;
        if (ShowEffect(kind) is { } glint)
            glint.Transform.LocalRotation = Quaternion.Identity;
        else if (figure != null && Effects.Contains(kind))
            Log.Exception(new NullReferenceException($"Preset target with kind {kind} is null"));
    }

    public void ShowCollectLootEffect() => ShowEffect(VisualEffects.CollectionLoot);

    public void Destroy() => DeleteMediator();

    protected override void OnLivingActorInitialized()
    {
        onDie = new Signal(WorldLifetime);
        lootDepositor.OnCoinsChanged.Subscribe(Lifetime, ShowCollectLootEffect);

        figure = new HeroFigure(Factory, Descriptions, Armors.FirstOrDefault(), Weapon, ToScene(Position), Roots.Players);
        var view = figure.View;
        view.CalculateY = World.EnvironmentComponent.GetYPosition;
        figure.Model.AuraView = AuraView.Normal;
        (view.Skin as ModelRenderer)?.ShinesThrough = World.LevelType == LevelType.Boss ? behindBoss : null;
        Lifetime.AddAction(ReleaseViews);

        foreach (var (effect, template) in circleEffects)
            shields[effect] = new SmoothWalkShieldController(Factory, template, Roots.Players, Lifetime, TicksPerSecond, Roots.WorldToScene);
        CreateInterfaceViews(view);
        CreateLifeBar(isPlayerLifeBar: true, view.Transform);
        Injector.Inject(view);
        if (Cheats?.BattleCollidersEnabled == true)
            view.ShowCollider(Descriptions.Constants.PlayerSizeRadius);

        // A tutorial speaks to her before she would have landed.
        if (World.Step.Index != 0 || World.IsTutorial)
            return;

        view.SetActive(false);
        OnHide();
        Time.Execute(Appear, Descriptions.Constants.FirstTickDelay);
    }

    protected override void OnPositionChanged() => figure?.MoveTo(ToScene(Position), GetQuaternionByPosition());

    protected override void OnStartMoving()
    {
        figure?.Run();
        foreach (var timer in turningTimers)
            Time.Stop(timer);
        turningTimers.Clear();
        ringTarget?.SetActive(true);
    }

    protected override void OnStopMoving()
    {
        figure?.Model.PlayAnimation(AnimStatePlayer.Idle);
        ringTarget?.SetActive(false);
    }

    protected override void OnPrepareToMove() => figure?.Model.PlayPrepareRunAnimation();

    protected override void OnTargetAttack(int ticks, Actor target)
    {
        turningTimers.Add(Time.Repeat(() => figure?.View.TargetRotation = GetQuaternionByPosition(target.Position), ticks));
        figure?.Attack(ticks);
    }

    protected override void OnDirectionAttack(int ticks, Point2F target)
    {
        figure?.View.TargetRotation = GetQuaternionByPosition(target);
        figure?.Attack(ticks);
    }

    protected override void OnTakeDamage(int damage, DamageKind kind, DamageAbility ability)
    {
        if (kind != DamageKind.Ability)
        {
            figure?.View.SetSkinDamageColor();
            figure?.Model.PlayAdditiveAnimation(AnimStatePlayer.Damage);
        }
        BattleSounds.Play(AudioId.Player_hit);
        damageEffect?.Init(Lifetime, Roots.CurrentCamera.Transform.Parent!);
        ShowAbility(PlayerPassiveAbility.AttackBoostAfterDamage, VisualEffects.AttackBoost, Descriptions.Constants.AttackBoostAfterDamageTicks);
        ShowAbility(PlayerPassiveAbility.CriticalAfterDamage, VisualEffects.CriticalBoost, Descriptions.Constants.IncreaseCritAfterDamageTicks);
    }

    protected override void OnDeath()
    {
        base.OnDeath();
        ReleaseMarkers();
        figure?.Model.PlayAnimation(AnimStatePlayer.Death);
        audio.PlayOneShot(AudioId.PlayerDeath, fadeMusic: true);
        figure?.Model.ListenClipInfoChanged(AnimStatePlayer.Death, (clip, delay) => Time.Execute(onDie.Fire, (clip?.Length ?? 0) - delay));
    }

    protected override void OnRevive() => ShowEffect(VisualEffects.PlayerRevive);

    void CreateInterfaceViews(LevelPlayerComponent view)
    {
        if (MiscEffects.TryGetObject(MiscWorldEffectKind.RingTarget, out var ring))
        {
            ringTarget = (RingTargetComponent)Factory.Instantiate(ring, uiRoots.Menu);
            Injector.Inject(ringTarget);
            ringTarget.Init(view.Transform, uiRoots.UICamera, Roots.CurrentCamera);
            ringTarget.SetActive(false);
        }
        if (MiscEffects.TryGetObject(MiscWorldEffectKind.DamageEffect, out var flash))
            damageEffect = (LevelDamageEffectComponent)Factory.Instantiate(flash, uiRoots.Menu);
    }

    InvincibilityComponent? CreateInvincibility(LevelPlayerComponent view)
    {
        if (!MiscEffects.TryGetObject(MiscWorldEffectKind.InvincibilityShield, out var template))
            return null;

        var bubble = (InvincibilityComponent)Factory.Instantiate(template, view.Transform.Position, Quaternion.Identity, view.Transform);
        bubble.Init(Descriptions.Constants.ImmortalAbilityRemainingTimeToHideView);
        return bubble;
    }

    /// <summary>At the beginning of a mission she drops into the room, unless she has risen in it already.</summary>
    void Appear()
    {
        if (figure == null)
            return;

        OnShow();
        if (figure.View.Object.Active)
            return;

        figure.View.SetActive(true);
        if (!IsMoving)
            figure.Model.PlayEntrance(AnimStatePlayer.Appear, DroppingSeconds);
        BattleSounds.Play(AudioId.SpawnOnTheLevel);
    }

    void ShowImmortality()
    {
        var isActive = toldImmortal == true;
        toldImmortal = null;
        if (figure == null)
            return;

        invincibility ??= CreateInvincibility(figure.View);
        if (isImmortal == isActive)
            return;

        isImmortal = isActive;
        invincibility?.ActivateInvincibility(isActive, Lifetime);
        if (isActive)
            audio.PlayAudioVFXLoop(AudioId.Immortal_shield, loop: false);
        else
            audio.StopPlayVFXLoop();
    }

    void ReleaseMarkers()
    {
        ringTarget?.ReturnToPool();
        ringTarget = null;
        currentTarget?.ReturnToPool();
        currentTarget = null;
    }

    void ReleaseViews()
    {
        if (isImmortal == true)
            audio.StopPlayVFXLoop();
        ReleaseMarkers();
        damageEffect?.ReturnToPool();
        damageEffect = null;
        figure?.View.ReturnToPool();
        figure = null;
    }
}
