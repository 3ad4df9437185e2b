using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Managers;

namespace Kalvo.Engine.Game.Entities;

/// <summary>
/// What a perk puts into the battle: a component of the hero, with the values that it begins with. Other perks are only counted. A new orb or blade has
/// a line here, a component with a table in <see cref="PlayerEntityManager"/>, and a system that turns it. Components are boxed here, which is
/// fine for perks that come and go, but not for a rule that runs in every tick.
/// </summary>
abstract class PerkComponent(PlayerPassiveAbility perk)
{
    // Orbs are spaced around the hero in this order, and so are blades.
    public static readonly PerkComponent[] Circles =
    [
        Circle(PlayerPassiveAbility.LightningCircle, players => players.LightningCircles),
        Circle(PlayerPassiveAbility.FireCircle, players => players.FireCircles),
        Circle(PlayerPassiveAbility.FreezeCircle, players => players.FreezeCircles),
        Circle(PlayerPassiveAbility.PoisonCircle, players => players.PoisonCircles),
    ];

    public static readonly PerkComponent[] Swords =
    [
        Sword(PlayerPassiveAbility.LightningSword, players => players.LightningSwords),
        Sword(PlayerPassiveAbility.FireSword, players => players.FireSwords),
        Sword(PlayerPassiveAbility.FreezeSword, players => players.FreezeSwords),
        Sword(PlayerPassiveAbility.PoisonSword, players => players.PoisonSwords),
    ];

    static readonly PerkComponent[] others =
    [
        new Stored<ShieldComponent>(PlayerPassiveAbility.Shield, players => players.Shields,
            constants => new() { Radius = constants.ShieldRadius, Distance = constants.ShieldDistance }),
        new Stored<ImmortalOnStartComponent>(PlayerPassiveAbility.ImmortalOnStart, players => players.ImmortalOnStart,
            constants => new() { TicksLeft = constants.ImmortalOnStartTicks }),
        new Stored<ImmortalStarComponent>(PlayerPassiveAbility.ImmortalStar, players => players.ImmortalStars, constants => new()
        {
            ImmortalSeconds = constants.InvulnerabilitySeconds,
            VulnerabilitySeconds = constants.VulnerabilitySeconds,
            VulnerabilitySecondsLeft = constants.VulnerabilitySeconds,
            IsImmortal = true,
        }),
    ];

    static readonly Dictionary<PlayerPassiveAbility, PerkComponent> all = Circles.Concat(Swords).Concat(others).ToDictionary(component => component.Perk);

    public PlayerPassiveAbility Perk => perk;

    /// <summary>Null for a perk that has none.</summary>
    public static PerkComponent? Of(PlayerPassiveAbility perk) => all.GetValueOrDefault(perk);

    /// <summary>Null when the hero doesn't have it.</summary>
    public abstract IComponent? Find(GameState state, EntityId player);

    public abstract void Store(GameState state, EntityId player, IComponent component);

    /// <summary>A component that is there already is written back as it is.</summary>
    public void Add(GameState state, EntityId player) => Store(state, player, Find(state, player) ?? Create(state.DescriptionsProvider.Constants));

    public void Remove(GameState state, EntityId player)
    {
        if (Find(state, player) is IOrbitComponent { Additional: > 0 } orbit)
        {
            orbit.Additional--;
            Store(state, player, orbit);
        }
        else
        {
            Delete(state, player);
        }
    }

    protected abstract IComponent Create(ConstantDescription constants);

    protected abstract void Delete(GameState state, EntityId player);

    static Stored<T> Circle<T>(PlayerPassiveAbility perk, Func<PlayerEntityManager, ITable<T>> table) where T : struct, IBallsComponent =>
        new(perk, table, constants => new() { Radius = constants.CircleAbilityRadius, Distance = constants.CircleAbilityDistance });

    static Stored<T> Sword<T>(PlayerPassiveAbility perk, Func<PlayerEntityManager, ITable<T>> table) where T : struct, IOrbitComponent =>
        new(perk, table, constants => new() { Radius = constants.SwordAbilityRadius });

    sealed class Stored<T>(PlayerPassiveAbility perk, Func<PlayerEntityManager, ITable<T>> table, Func<ConstantDescription, T> create) : PerkComponent(perk)
        where T : struct, IComponent
    {
        public override IComponent? Find(GameState state, EntityId player) => table(state.Players).TryGet(player, out var component) ? component : null;

        public override void Store(GameState state, EntityId player, IComponent component) => table(state.Players)[player] = (T)component;

        protected override IComponent Create(ConstantDescription constants) => create(constants);

        protected override void Delete(GameState state, EntityId player) => table(state.Players).Delete(player);
    }
}
