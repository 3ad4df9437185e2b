using System.Runtime.CompilerServices;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Shareds;

// A world has one value of each of these.

/// <summary>For developers: enemies do nothing.</summary>
public struct SharedDebugIsDisableEnemyBehaviourComponent : IComponent;

/// <summary>Where each player died.</summary>
public struct SharedPlayersDiePositionComponent : IComponent
{
    public const int Capacity = 8;

    [InlineArray(Capacity)]
    public struct Floats
    {
        float first;
    }

    [InlineArray(Capacity)]
    public struct Flags
    {
        bool first;
    }

    public Floats X;
    public Floats Y;

    /// <summary>Whether the player has died at all.</summary>
    public Flags C;

    public void Set(PlayerIndex player, Point2F position)
    {
        var index = Check(player);
        X[index] = position.X;
        Y[index] = position.Y;
        C[index] = true;
    }

    public readonly Point2F Get(PlayerIndex player) => new(X[Check(player)], Y[Check(player)]);

    public readonly bool Contains(PlayerIndex player) => C[Check(player)];

    internal static int Check(PlayerIndex player)
    {
        Contract.True((uint)player.Index < Capacity);
        return player.Index;
    }
}

/// <summary>The perks each player had when he died.</summary>
public struct SharedPlayerPassiveAbilitiesComponent : IComponent
{
    public const int Capacity = SharedPlayersDiePositionComponent.Capacity;

    [InlineArray(Capacity)]
    public struct Blocks
    {
        PlayerAbilities first;
    }

    public Blocks PlayerAbilitiesCount;

    public void Set(PlayerIndex player, PlayerAbilities abilities) => PlayerAbilitiesCount[SharedPlayersDiePositionComponent.Check(player)] = abilities;

    public readonly PlayerAbilities Get(PlayerIndex player) => PlayerAbilitiesCount[SharedPlayersDiePositionComponent.Check(player)];
}

/// <summary>The full health each player had when he died, with what a perk has added in this room; 0 for one who has not died.</summary>
public struct SharedPlayersTotalHealthComponent : IComponent
{
    [InlineArray(SharedPlayersDiePositionComponent.Capacity)]
    public struct Totals
    {
        int first;
    }

    public Totals TotalHealth;

    public void Set(PlayerIndex player, int total) => TotalHealth[SharedPlayersDiePositionComponent.Check(player)] = total;

    public readonly int Get(PlayerIndex player) => TotalHealth[SharedPlayersDiePositionComponent.Check(player)];
}

/// <summary>The loot that the battle may still give. Keys are placed by hand and have no limit, so <see cref="GetValue"/> knows none of them.</summary>
public struct SharedLootAvailableComponent : IComponent
{
    public int Xp;
    public int Coins;
    public int Crystals;
    public int Weapons;
    public int Armors;
    public int Pets;
    public int Totems;
    public int CommonKey;
    public int UncommonKey;
    public int RareKey;
    public int EpicKey;
    public int LegendaryKey;
    public int MythicKey;

    public readonly int GetValue(LootType type) => type switch
    {
        LootType.Experience => Xp,
        LootType.Coins => Coins,
        LootType.Crystal => Crystals,
        LootType.Weapon => Weapons,
        LootType.Armor => Armors,
        LootType.Pet => Pets,
        LootType.Totem => Totems,
        _ => 0,
    };

    public void SetValue(LootType type, int value)
    {
        switch (type)
        {
            case LootType.Experience: Xp = value; break;
            case LootType.Coins: Coins = value; break;
            case LootType.Crystal: Crystals = value; break;
            case LootType.Weapon: Weapons = value; break;
            case LootType.Armor: Armors = value; break;
            case LootType.Pet: Pets = value; break;
            case LootType.Totem: Totems = value; break;
        }
    }
}

/// <summary>The wave under way and the time to the next.</summary>
public struct LevelWaveComponent : IComponent
{
    public int CurrentWave;
    public int TicksToNextWave;
}
