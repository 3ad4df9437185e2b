using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

// Hits, health and the hero's abilities.

sealed class WorldDamageCommand : WorldCommand<DamageOutput>
{
    [Inject] readonly WorldAnalyticController analytics = null!;

    protected override void Execute(WorldViewController view, DamageOutput output)
    {
        var target = view.Actors[output.Target];

        // The enemy from whom a lightning has jumped over.
        var parentPosition = view.Actors.TryGet(output.Parent, out var parent) ? parent.Position : Point2F.Zero;
        Relay.Execute(output);
        if (target is PlayerActor)
            view.GetTextActor().ShowHeroDamage(output.Damage, target.Position);
        else
            view.GetTextActor().ShowDamageTextEffect(output.Abilities, output.Kind, output.Damage, target.Position, output.Parent, parentPosition);
        target.TakeDamage(output.Damage, output.Kind, output.Abilities);
        if (target is EnemyActor enemy && view.Actors.TryGet(output.Attacker, out var attacker) && attacker is PlayerActor)
            enemy.HitByHero();
        analytics.Damage(output.Target, output.Attacker, output.HealthReduced, output.Damage);
    }
}

/// <summary>The local hero's health is the session's, and her actor follows that; all others, and the hero of a replay, keep their own.</summary>
sealed class WorldHealthCommand : WorldCommand<HealthOutput>
{
    [Inject] readonly SessionHealthController health = null!;

    protected override void Execute(WorldViewController view, HealthOutput output)
    {
        var actor = view.Actors[output.UniqueId];
        if (actor is not PlayerActor hero || hero != view.Actors.Player)
        {
            actor.HealthChanged(output.Current, output.Total);
            return;
        }

        if (hero.Health < output.Current)
        {
            view.GetTextActor().ShowAddHpTextEffect(output.Current - hero.Health, hero.Position);
            hero.ShowHpAddedEffect();
        }

        if (World.IsSnapshot)
            hero.HealthChanged(output.Current, output.Total);
        else
            health.SetHealth(output.Current, output.Total);
    }
}

sealed class WorldDodgeCommand : WorldCommand<DodgeOutput>
{
    protected override void Execute(WorldViewController view, DodgeOutput output) =>
        view.GetTextActor().ShowMissHitTextEffect(view.Actors[output.Target].Position);
}

sealed class WorldExtraLifeCommand : WorldCommand<ExtraLifeOutput>
{
    protected override void Execute(WorldViewController view, ExtraLifeOutput output) => view.Actors[output.Target].Revive();
}

sealed class WorldImmortalStarCommand : WorldCommand<ImmortalStarOutput>
{
    protected override void Execute(WorldViewController view, ImmortalStarOutput output) =>
        (view.Actors[output.Target] as PlayerActor)?.ActivateImmortal(output.IsImmortal, output.RemainingSeconds);
}

sealed class WorldPlayerPassiveAbilityChangedOutputCommand : WorldCommand<PlayerPassiveAbilityChangedOutput>
{
    protected override void Execute(WorldViewController view, PlayerPassiveAbilityChangedOutput output) =>
        World.State.PlayerPassiveAbility[output.Ability] = output.Count;
}

abstract class OrbitCommand<T> : WorldCommand<T> where T : CircleAbilityBaseOutput
{
    protected override void Execute(WorldViewController view, T output) => view.SetShield(output);
}

sealed class WorldPlayerShieldAbilityCommand : OrbitCommand<PlayerShieldAbilityOutput>;

sealed class WorldPlayerCircleAbilityChangedCommand : OrbitCommand<PlayerCircleAbilityOutputChanged>;

sealed class WorldPlayerSwordAbilityChangedCommand : OrbitCommand<PlayerSwordAbilityOutputChanged>;

/// <summary>For outputs that are only counted.</summary>
abstract class RelayCommand<T> : WorldCommand<T> where T : Output
{
    protected override void Execute(WorldViewController view, T output) => RelayIfLive(output);
}

sealed class WorldIncreaseHealthByHeartsCommand : RelayCommand<IncreaseHealthByHeartsOutput>;

sealed class WorldBloodThirstHealthCommand : RelayCommand<BloodThirstHealthOutput>;

sealed class WorldAnalyticCommand : WorldCommand<AnalyticOutput>
{
    [Inject] readonly WorldAnalyticController analytics = null!;

    protected override void Execute(WorldViewController view, AnalyticOutput output)
    {
        if (output.Type is AnalyticType.MeleeDamage or AnalyticType.RangeDamage)
            analytics.Bullet(output.UniqueId, output.Value);
    }
}
