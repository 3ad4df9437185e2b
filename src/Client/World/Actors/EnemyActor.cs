using System.Numerics;
using Game.Presets;
using Game.UI.Base.Components;
using Game.UI.Presets;
using Game.Worlds.Components;
using Game.Worlds.Components.Enemies;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using Platform;
using EnemyType = Kalvo.Engine.Descriptions.Enemies.EnemyType;

namespace Game.Worlds;

/// <summary>
/// A monster, hazard, boss or character: how it comes and moves. What hits do to it is in EnemyActor.Damage.cs. A pet is one too, without a
/// description and at first without a view, so nothing here may count on either.
/// </summary>
public partial class EnemyActor : LivingActor
{
    const float ScaleFactor = 2, BossScaleFactor = 2.9f;

    /// <summary>In ticks.</summary>
    const int QuickRise = 3;

    protected static readonly Quaternion FacingCamera = Angles.Turn(new Vector3(0, -180, 0));

    [Inject] readonly LevelPreset levelPreset = null!;
    [Inject] readonly EnemiesPrefabPreset enemiesPrefabPreset = null!;
    [Inject] readonly PrefabResourceBundleManager prefabs = null!;
    [Inject] readonly ResourcesPath resourcesPath = null!;
    [Inject] readonly UIBarController bossBar = null!;
    [Inject] readonly UIRoots uiRoots = null!;

    LevelActorComponent? targetMarker;

    /// <summary>It leaps or holds a pose, which running and standing must not end.</summary>
    bool isInJump;

    bool haveSpearsRisen;

    public int Id { get; set; }
    public int Level { get; set; }
    public MoveRange MoveRange { get; set; }

    public EnemyDescription? EnemyDescription { get; private set; }
    public bool IsBoss => EnemyDescription?.NpcType == NpcType.Boss;

    /// <summary>Its view, until it dies: then that plays its death alone and goes back to the pool.</summary>
    public LevelEnemyComponent? Component { get; protected set; }

    public override LevelActorComponent? ActorComponent => Component;

    /// <summary>Its full health; for a boss that falls apart, that of all its parts.</summary>
    public int GetTotalHealth() => IsBoss && EnemyDescription!.Type == EnemyType.Ball
        ? GetCurrentDescriptionRequisites()
            .Sum(part => EnemyHelpers.ModifyHp(World.EngineConfiguration, Descriptions.GetEnemy(part.Id)!.GetLevel(part.Level).Health))
        : TotalHealth;

    public IEnumerable<EnemyDescriptionRequisites> GetCurrentDescriptionRequisites() => GetDescriptionRequisites(Id, Level);

    /// <summary>An enemy, the enemies that it leaves behind when it dies, and those that they leave behind in turn.</summary>
    public IEnumerable<EnemyDescriptionRequisites> GetDescriptionRequisites(int id, int level) =>
        (Descriptions.GetEnemy(id)?.CallAfterDeath?.Enemies ?? [])
        .SelectMany(left => GetDescriptionRequisites(left.Id, World.EngineConfiguration.Modifiers.EnemyLevel))
        .Prepend(new EnemyDescriptionRequisites(id, level));

    /// <summary>Spears come up, go down, and rest. The first time in a battle they are up at once.</summary>
    public void PlayAttackAnimation(SpearsState state, int ticks)
    {
        if (state == SpearsState.Activate || (state == SpearsState.Active && !haveSpearsRisen))
            Play(AnimStateEnemy.JumpIn, state == SpearsState.Active ? QuickRise : ticks);
        else if (state == SpearsState.Disactivate)
            Play(AnimStateEnemy.JumpOut, ticks);
        else if (state == SpearsState.Disactive)
            Component?.PlayIdleAnimation();
        haveSpearsRisen = true;
    }

    public void SetTargetState(bool isShown)
    {
        if (HoldsMarker)
            targetMarker!.SetActive(isShown);
    }

    public override void PlayAnimation(Animation animation, int ticks)
    {
        var name = animation.ToString();
        if (name.Contains(nameof(AnimLoopConst.Begin), StringComparison.Ordinal))
            isInJump = true;
        if (name.Contains(nameof(AnimLoopConst.End), StringComparison.Ordinal))
            isInJump = false;
        Component?.PlayAnimationNode(animation, ticks, TicksPerSecond);
    }

    public override void NpcInteraction() => (Component as LevelInteractiveNpcComponent)?.Interact();

    /// <summary>The hero has one marker, and moves it from enemy to enemy.</summary>
    bool HoldsMarker => Component != null && targetMarker?.Transform.Parent == Component.Transform;

    protected override void OnLivingActorInitialized()
    {
        var description = EnemyDescription = Descriptions.GetEnemy(Id)!;
        if (FindTemplate(description.View ?? "") is not { } template)
            return;

        var view = CreateView(template);
        view.SetScale((IsBoss ? BossScaleFactor : ScaleFactor) * description.ViewSize / Descriptions.Constants.ObstacleSideSize);
        CreateWeaknesses();
        if (IsBoss)
            OnHelthDeltaChange.Subscribe(Lifetime, bossBar.ChangeHealth);
        if (description is { NpcType: NpcType.Boss or NpcType.Enemy, HideHpBar: false })
            CreateLifeBar(isPlayerLifeBar: false, view.LifeBarAnchor);
        if (Cheats?.BattleCollidersEnabled == true)
            view.ShowCollider(description.ColliderSize);

        if (description.Type == EnemyType.ShootingWall)
            AimTurret();
        if (description.Type == EnemyType.Spikes)
            ShunCell();
        (view as LevelSawComponent)?.Init(Id, Level, MoveRange, ToScene(Position));
        if (view is LevelInteractiveNpcComponent character)
            character.Init(Roots.CurrentCamera, uiRoots.UICamera, CreateBubble(), fadesIn: World.LevelType == LevelType.Boss);
        else if (!description.IgnoreToTarget)
            view.Appear();
    }

    /// <summary>No path is painted across it. Its view can't see to that: copies of it are shown before the battle, at other places.</summary>
    void ShunCell() =>
        Lifetime.AddAction(Factory.Instantiate(levelPreset.ShunnedCell.Asset!, ToScene(Position), Quaternion.Identity, Roots.Obstacles).ReturnToPool);

    SpeechBubbleComponent? CreateBubble() =>
        MiscEffects.TryGetObject(MiscWorldEffectKind.BublicNpc, out var template) ? (SpeechBubbleComponent)Factory.Instantiate(template, uiRoots.Menu) : null;

    protected LevelEnemyComponent CreateView(LevelEnemyComponent template)
    {
        Component = Factory.Instantiate(template, ToScene(Position), FacingCamera, Roots.Enemies);
        Injector.Inject(Component);
        return Component;
    }

    protected override void OnPositionChanged()
    {
        if (Component == null)
            return;
        if (!Component.FixedRotation && IsMoving && !isFrozen)
            Component.TargetRotation = GetQuaternionByPosition();
        Component.TargetPosition = ToScene(Position);
    }

    protected override void OnStartMoving()
    {
        if (!isInJump)
            Component?.PlayRunAnimation();
    }

    protected override void OnStopMoving()
    {
        if (!isInJump)
            Component?.PlayIdleAnimation();
    }

    protected override void OnTargetAttack(int ticks, Actor target)
    {
        Time.Repeat(() => TurnUnlessFrozen(target.Position), ticks);
        Play(AnimStateEnemy.Attack, ticks);
    }

    protected override void OnDirectionAttack(int ticks, Point2F target)
    {
        if (Component == null)
            return;

        Motions.KillAll(Component.Transform);
        TurnUnlessFrozen(target);
        Play(AnimStateEnemy.Attack, ticks);
    }

    protected override void OnRotateToPoint(Point2F target) => Component?.TargetRotation = GetQuaternionByPosition(target);

    protected override void OnJumpStart(int ticks)
    {
        Play(AnimStateEnemy.JumpIn, ticks);
        isInJump = true;
    }

    protected override void OnJumpEnd(int ticks)
    {
        Play(AnimStateEnemy.JumpOut, ticks);
        isInJump = false;
    }

    protected override void OnMarkedAsTarget(LevelActorComponent? marker)
    {
        if (marker == null || Component == null)
            return;

        targetMarker = marker;
        marker.Transform.SetParent(Component.Transform, keepWorld: false);
        marker.Transform.LocalPosition = Vector3.Zero;
        marker.Transform.LocalScale = new Vector3(Component.Bulk);
        marker.SetActive(Component.IsVisible);
    }

    protected override void OnShow()
    {
        base.OnShow();
        Component?.IsVisible = true;
        SetTargetState(true);
    }

    protected override void OnHide()
    {
        base.OnHide();
        Component?.IsVisible = false;
        SetTargetState(false);
        HideDamageEffects();
    }

    protected override void OnDelete(DeleteOutput output)
    {
        if (IsBoss)
            bossBar.ChangeHealth(-Health);
        OnDeath();
    }

    void Play(AnimStateEnemy state, int ticks) => Component?.PlayAnimationWithScale(state, ticks, TicksPerSecond);

    void TurnUnlessFrozen(Point2F point)
    {
        if (!isFrozen)
            OnRotateToPoint(point);
    }

    LevelEnemyComponent? FindTemplate(string view)
    {
        if (levelPreset.TryGetEnemyById(view, out var template))
            return template;

        var result = prefabs.GetPrefab(resourcesPath.GetEnemy(view), enemiesPrefabPreset);
        if (!result.IsCompleted)
            Log.Write(LogType.Log, $"EnemyActor.CreateActor: {result.Load()}");
        if (result.Prefab.Live() is not { } prefab)
        {
            Log.Write(LogType.Error, $"EnemyActor.CreateActor view not found: {Id}, view: {view}");
            return null;
        }

        template = prefab.Get<LevelEnemyComponent>();
        if (template == null)
            Log.Write(LogType.Error, $"Could not find CreateActor {Id}, component is null");
        return template;
    }

    public readonly record struct EnemyDescriptionRequisites(int Id, int Level)
    {
        public override string ToString() => $"Id: {Id}, Level: {Level}";
    }
}
