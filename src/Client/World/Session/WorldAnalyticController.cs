using Game.Analytics;
using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <summary>Sums the damage of a stage by who dealt it, for the analytics of a run.</summary>
public sealed class WorldAnalyticController : Controller
{
    [Inject] readonly World world = null!;
    [Inject] readonly WorldViewController view = null!;
    [Inject] readonly GameSessionAnalyticsController sessionAnalytics = null!;

    readonly Dictionary<int, int> launched = [], toPlayer = [], byPlayer = [], byPets = [];

    /// <summary>The damage that each kind of enemy has aimed at anyone, hit or not.</summary>
    public EnemyDamage[] TotalDamages => ToArray(launched);

    public EnemyDamage[] DamageToPlayer => ToArray(toPlayer);
    public EnemyDamage[] PlayerDamages => ToArray(byPlayer);

    /// <summary>The damage that the player's pets and buddies have dealt.</summary>
    public EnemyDamage[] PetDamages => ToArray(byPets);

    public List<ActorInfo> GetEnemiesOnLevel() => view.ActorsInfo.GetEnemies();

    /// <summary>An attack was launched.</summary>
    public void Bullet(UniqueId attacker, int analyticDamage)
    {
        if (Info(attacker) is { Type: ActorType.Enemy } enemy)
            Add(launched, enemy.Id, analyticDamage);
    }

    /// <summary>An attack has hit.</summary>
    public void Damage(UniqueId targetId, UniqueId attackerId, int analyticDamage, int damageDone)
    {
        var (target, attacker) = (Info(targetId), Info(attackerId));
        if (attacker is { Type: ActorType.Enemy })
        {
            if (target is { Type: ActorType.Player } && target.Index == world.PlayerIndex)
                Add(toPlayer, attacker.Id, analyticDamage);
            return;
        }

        if (target is not { Type: ActorType.Enemy })
            return;
        if (attacker is { Type: ActorType.Player })
            Add(byPlayer, attacker.Id, damageDone);
        else if (attacker is { Type: ActorType.Pet })
            Add(byPets, attacker.Id, damageDone);
        else if (view.Actors.TryGet(attackerId, out var actor) && actor is BuddyActor buddy)
            Add(byPets, buddy.Id, damageDone);
    }

    protected override void OnInitialize() => sessionAnalytics.SetWorldAnalytics(this);

    ActorInfo? Info(UniqueId id) => view.ActorsInfo.TryGet(id, out var info) ? info : null;

    static void Add(Dictionary<int, int> sums, int id, int damage) => sums[id] = sums.GetValueOrDefault(id) + damage;

    static EnemyDamage[] ToArray(Dictionary<int, int> sums) => [.. sums.Select(sum => new EnemyDamage(sum.Key, sum.Value))];

    /// <summary>A class, since lists of a new struct are compiled when they are first used, which would hold up a frame of the battle.</summary>
    public sealed record EnemyDamage(int EnemyId, int Damage);
}
