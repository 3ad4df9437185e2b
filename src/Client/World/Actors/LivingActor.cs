using System.Numerics;
using Game.Presets;
using Game.UI;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Worlds;

/// <summary>An actor with health, and a bar over its head that shows it.</summary>
public abstract class LivingActor : Actor
{
    [Inject] readonly SessionHealthController sessionHealth = null!;
    [Inject] IHealthBar? healthBar = null;

    Signal<int>? onHealthChanged, onHealthDelta;
    Signal<int, int>? onTotalHealthChanged;

    readonly Dictionary<VisualEffects, (LevelEffectComponent Effect, int Timer)> abilitySigns = [];

    /// <summary>0 names no bar.</summary>
    int lifeBarId;

    public int Health
    {
        get;
        set
        {
            if (field == value)
                return;

            var delta = value - field;
            field = value;
            onHealthDelta?.Fire(delta);
            onHealthChanged?.Fire(value);
        }
    }

    /// <summary>The maximum. Setting it fires the signal even if it stays the same.</summary>
    public int TotalHealth
    {
        get;
        set
        {
            field = value;
            onTotalHealthChanged?.Fire(Health, value);
        }
    }

    /// <summary>The hero's health before all that she gains in a battle.</summary>
    public int TotalHealthBase { get; set; }

    public bool IsAlive => Health > 0;

    /// <summary>The new health less the old one.</summary>
    public ISignalSubsribe<int> OnHelthDeltaChange => onHealthDelta!;

    [field: Inject] protected World World { get; } = null!;
    [field: Inject] protected WorldTimeController Time { get; } = null!;
    [field: Inject] protected MiscWorldEffectsPreset MiscEffects { get; } = null!;
    [field: Inject] protected VFXPreset Effects { get; } = null!;
    [field: Inject] protected IInjector Injector { get; } = null!;
    [field: Inject] protected CheatSettingModel? Cheats { get; }

    protected sealed override void OnInitialized()
    {
        onHealthChanged = new Signal<int>(Lifetime);
        onHealthDelta = new Signal<int>(Lifetime);
        onTotalHealthChanged = new Signal<int, int>(Lifetime);
        OnLivingActorInitialized();
    }

    protected abstract void OnLivingActorInitialized();

    protected override void OnHealthChanged(int current, int total)
    {
        Health = Math.Max(current, 0);
        TotalHealth = total;
    }

    protected override void OnTakeExtraHealth(int count)
    {
        Health = Math.Min(TotalHealth, Health + count);
        BattleSounds.Play(AudioId.HpAdded, Position.X);
    }

    protected override void OnShow() => healthBar?.SetVisible(lifeBarId, true);

    protected override void OnHide() => healthBar?.SetVisible(lifeBarId, false);

    protected override void OnDeath() => healthBar?.SetVisible(lifeBarId, false);

    /// <param name="followed">What the bar hangs over.</param>
    protected void CreateLifeBar(bool isPlayerLifeBar, Transform followed)
    {
        if (TotalHealth == 0 || healthBar is not { } bars)
            return;

        var baseHealth = isPlayerLifeBar ? sessionHealth.BaseHealth : 0;
        lifeBarId = bars.CreateLifeBar(Lifetime, baseHealth, TotalHealth, Health, followed, Roots.CurrentCamera, isPlayerLifeBar);
        if (lifeBarId < 0)
        {
            healthBar = null;
            return;
        }

        Lifetime.AddAction(() => bars.Destroy(lifeBarId));
        onHealthChanged!.Subscribe(Lifetime, health => bars.ChangeHealth(lifeBarId, health));
        onTotalHealthChanged!.Subscribe(Lifetime, (health, total) => bars.CustomHealthChange(lifeBarId, health, total));
    }

    /// <summary>Plays an effect that moves with the actor's view; none when there is no view or no such effect.</summary>
    protected LevelEffectComponent? ShowEffect(VisualEffects kind)
    {
        if (ActorComponent is not { } view || !Effects.TryGetObject(kind, out var template))
            return null;

        var effect = Factory.Instantiate(template, view.Transform.Position with { Y = template.PositionY }, Quaternion.Identity, view.Transform);
        effect.Dispose(effect.Duration);
        return effect;
    }

    /// <summary>Shows that an ability works on this one, if the hero has it: for so many ticks from now on, or for good.</summary>
    protected void ShowAbility(PlayerPassiveAbility ability, VisualEffects kind, int ticks = 0)
    {
        if (ActorComponent is not { } view || !World.State.Has(ability))
            return;
        if (!abilitySigns.TryGetValue(kind, out var sign))
        {
            if (!Effects.TryGetObject(kind, out var template))
                return;

            sign.Effect = Factory.Instantiate(template, view.Transform);
            sign.Effect.Transform.LocalPosition = Vector3.Zero;
        }

        Time.Stop(sign.Timer);
        sign.Effect.SetActive(true);
        if (ticks > 0)
            sign.Timer = Time.Execute(() => HideAbility(kind), ticks);
        abilitySigns[kind] = sign;
    }

    /// <summary>The effect goes back to its pool with the view.</summary>
    protected void HideAbility(VisualEffects kind)
    {
        if (!Lifetime.IsTerminated && abilitySigns.TryGetValue(kind, out var sign))
            sign.Effect.SetActive(false);
    }
}
