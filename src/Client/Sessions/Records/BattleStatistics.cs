namespace Game;

/// <summary>What the hero did to the monsters; quests and competitions count it.</summary>
public record struct BattleStatistics(int KilledMonsters, int KilledBosses, int Poisoned, int Ignited, int Frozen, int Shocked)
{
    public static BattleStatistics operator +(BattleStatistics a, BattleStatistics b) => new(
        a.KilledMonsters + b.KilledMonsters, a.KilledBosses + b.KilledBosses,
        a.Poisoned + b.Poisoned, a.Ignited + b.Ignited, a.Frozen + b.Frozen, a.Shocked + b.Shocked);

    public static BattleStatistics operator +(BattleStatistics a, ElementalStatistics b) =>
        a + new BattleStatistics(0, 0, b.Poisoned, b.Ignited, b.Frozen, b.Shocked);

    public override readonly string ToString() =>
        $"KilledMonsters: {KilledMonsters}, KilledBosses: {KilledBosses}, Poisoned: {Poisoned}, Ignited: {Ignited}, Frozen: {Frozen}, Shocked: {Shocked}";
}

/// <summary>How many effects of each element one enemy received.</summary>
public record struct ElementalStatistics(int Poisoned, int Ignited, int Frozen, int Shocked)
{
    public override readonly string ToString() => $"Poisoned: {Poisoned}, Ignited: {Ignited}, Frozen: {Frozen}, Shocked: {Shocked}";
}
