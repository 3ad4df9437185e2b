using System.Numerics;
using Game.Descriptions;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Worlds;

/// <summary>
/// Stands for one entity of the engine on the side of the views. The world's commands tell it what the engine has said; it answers with
/// its pooled view, effects and sounds. Any actor may be told anything: a kind ignores what it has no answer to.
/// </summary>
public abstract class Actor
{
    Lifetime.Definition? lifetimeDefinition;

    public UniqueId UniqueId { get; set; }

    /// <summary>Where the engine has it now, in cells.</summary>
    public Point2F Position { get; set; }

    public Point2F PreviousPosition { get; private set; }
    public bool IsMoving { get; private set; }

    /// <summary>From <see cref="InitializeMediator"/> until it is deleted or the world ends. A pooled actor gets a new one each time.</summary>
    public Lifetime Lifetime => lifetimeDefinition!.Lifetime;

    /// <summary>The view that the world moves between two ticks, while there is one.</summary>
    public abstract LevelActorComponent? ActorComponent { get; }

    [field: Inject] protected Lifetime WorldLifetime { get; } = null!;
    [field: Inject] protected GDDescriptions Descriptions { get; } = null!;
    [field: Inject] protected WorldRoots Roots { get; } = null!;
    [field: Inject] protected IPrefabInstanceFactory Factory { get; } = null!;

    protected int TicksPerSecond => Descriptions.Constants.TicksPerSecond;

    /// <summary>Begins the actor's life. Its start data must be set before.</summary>
    public void InitializeMediator()
    {
        PreviousPosition = Position;
        lifetimeDefinition = WorldLifetime.DefineNested();
        OnInitialized();
    }

    public void DeleteMediator() => lifetimeDefinition?.Terminate();

    public void DeleteMediator(DeleteOutput output)
    {
        DeleteMediator();
        OnDelete(output);
    }

    public void SetPosition(Point2F position, int tick)
    {
        if (position == Position)
            return;

        PreviousPosition = Position;
        Position = position;
        OnPositionChanged();
    }

    public void StartMoving()
    {
        IsMoving = true;
        OnStartMoving();
    }

    public void StopMoving()
    {
        IsMoving = false;
        OnStopMoving();
    }

    /// <summary>Tells the actor that it has broken off an attack.</summary>
    public void PrepareToMove() => OnPrepareToMove();

    public void AttackTarget(int ticks, Actor target) => OnTargetAttack(ticks, target);
    public void AttackDirection(int ticks, Point2F target) => OnDirectionAttack(ticks, target);
    public void RotateToPoint(Point2F target) => OnRotateToPoint(target);
    public void TakeDamage(int damage, DamageKind kind, DamageAbility ability) => OnTakeDamage(damage, kind, ability);
    public void TakeHeal(int count) => OnTakeExtraHealth(count);
    public void MarkAsTarget(LevelActorComponent? marker) => OnMarkedAsTarget(marker);
    public void HealthChanged(int current, int total) => OnHealthChanged(current, total);
    public void Die() => OnDeath();
    public void Revive() => OnRevive();

    /// <summary>The world ends.</summary>
    public void Dispose() => OnDispose();

    public void Hide(bool hide)
    {
        if (hide)
            OnHide();
        else
            OnShow();
    }

    public void Jump(bool jump, int ticks)
    {
        if (jump)
            OnJumpStart(ticks);
        else
            OnJumpEnd(ticks);
    }

    public virtual void NpcInteraction() { }

    /// <summary>A cue of its behaviour, which is to take so many ticks.</summary>
    public virtual void PlayAnimation(Animation animation, int ticks) { }

    public float ToSecond(int ticks) => ticks / (float)TicksPerSecond;

    /// <summary>Faces along its last step.</summary>
    public Quaternion GetQuaternionByPosition() => Facing(PreviousPosition, Position);

    public Quaternion GetQuaternionByPosition(Point2F target) => Facing(Position, target);

    protected Vector3 ToScene(Point2F point, float height = 0) => point.ToScene(height, Roots.WorldToScene);

    protected virtual void OnInitialized() { }

    /// <summary>Called when its lifetime has ended already.</summary>
    protected virtual void OnDelete(DeleteOutput output) { }

    protected virtual void OnPositionChanged() { }
    protected virtual void OnStartMoving() { }
    protected virtual void OnStopMoving() { }
    protected virtual void OnPrepareToMove() { }
    protected virtual void OnTargetAttack(int ticks, Actor target) { }
    protected virtual void OnDirectionAttack(int ticks, Point2F target) { }
    protected virtual void OnRotateToPoint(Point2F target) { }
    protected virtual void OnTakeDamage(int damage, DamageKind kind, DamageAbility ability) { }
    protected virtual void OnTakeExtraHealth(int count) { }
    protected virtual void OnMarkedAsTarget(LevelActorComponent? marker) { }
    protected virtual void OnHealthChanged(int current, int total) { }
    protected virtual void OnShow() { }
    protected virtual void OnHide() { }
    protected virtual void OnJumpStart(int ticks) { }
    protected virtual void OnJumpEnd(int ticks) { }
    protected virtual void OnDeath() { }
    protected virtual void OnRevive() { }
    protected virtual void OnDispose() { }

    static Quaternion Facing(Point2F from, Point2F to) =>
        Angles.Turn(new Vector3(0, MathHelpers.Rad2Deg(MathHelpers.GetAngleRadian(to, from, invertX: true)) - 90, 0));
}
