using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>Offered to templates: the common view of an enemy, for crystals.</summary>
public sealed class LevelCrystalComponent : LevelEnemyComponent;

/// <summary>Offered to templates: the common view of an enemy, for golems.</summary>
public sealed class LevelGolemComponent : LevelEnemyComponent;

/// <summary>Offered to templates: the common view of an enemy, for the golem as a boss.</summary>
public sealed class LevelGolemBossComponent : LevelEnemyComponent;

/// <summary>Offered to templates: an enemy that leaves without smoke.</summary>
public sealed class LevelAngelComponent : LevelEnemyComponent
{
    public override void Die(Action<Clip?> callback) => FadeAway();
}

/// <summary>Offered to templates: an enemy that has no way of walking.</summary>
public sealed class LevelBalrogComponent : LevelEnemyComponent
{
    public override Clip? PlayRunAnimation() => null;
}

/// <summary>Offered to templates: an enemy that looks the same whether it moves or stands, and is made of several objects that hide together.</summary>
public sealed class LevelElementalComponent : LevelEnemyComponent
{
    public SceneObject[] HideObjects { get; init; } = [];

    public override bool IsVisible
    {
        get;
        set
        {
            field = value;
            foreach (var part in HideObjects)
                part.Active = value;
        }
    } = true;

    public override Clip? PlayIdleAnimation() => null;

    public override Clip? PlayRunAnimation() => null;
}

/// <summary>Offered to templates: an enemy that attacks with an effect instead of a movement.</summary>
public sealed class LevelIdleComponent : LevelEnemyComponent
{
    public Particles? AttackEffect { get; init; }

    public override void PlayAnimationWithScale(AnimStateEnemy state, int ticks, int ticksPerSecond)
    {
        if (state == AnimStateEnemy.Attack)
            AttackEffect?.Play();
        else
            base.PlayAnimationWithScale(state, ticks, ticksPerSecond);
    }
}

/// <summary>Offered to templates: an enemy that dies in an effect instead of a movement.</summary>
public sealed class LevelMobElementalComponent : LevelEnemyComponent
{
    const float DeathSeconds = 1.5f;

    public Particles? DeathAnimation { get; init; }

    public override void Die(Action<Clip?> callback)
    {
        List<Particles> all = [];
        Object.GetAll(all, Find.Children);
        foreach (var particles in all)
            particles.Stop(children: false);
        DeathAnimation?.Object.Active = true;
        DeathAnimation?.Play();
        Dispose(DeathSeconds);
    }
}
