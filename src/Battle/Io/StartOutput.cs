using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Outputs;

/// <summary>Everything that stands in a level at one moment: at its start, and after a rewind. Loot and lines are left out.</summary>
public sealed class StartOutput : Output
{
    public readonly List<ObstacleOutput> Obstacles = [];
    public readonly List<EnemyOutput> Enemies = [];
    public readonly List<PlayerOutput> Players = [];
    public readonly List<PetOutput> Pets = [];
    public readonly List<BuddyOutput> Buddies = [];
    public readonly List<BulletOutput> Bullets = [];

    /// <summary>The size of the level in tiles.</summary>
    public int Width;
    public int Height;

    public override void Reset()
    {
        Obstacles.Clear();
        Enemies.Clear();
        Players.Clear();
        Pets.Clear();
        Buddies.Clear();
        Bullets.Clear();
        Width = default;
        Height = default;
    }

    /// <summary>Fills the lists from the world. They must be empty, as in a fresh output.</summary>
    public void InitializeFrom(GameState state)
    {
        Width = state.Width;
        Height = state.Height;
        AddObstacles(state);
        AddEnemies(state);
        AddPlayers(state);
        AddPets(state);
        AddBuddies(state);
        AddBullets(state);
    }

    void AddObstacles(GameState state)
    {
        foreach (var id in state.Obstacles)
            Obstacles.Add(new ObstacleOutput { UniqueId = id, Id = state.Obstacles.Obstacles[id].Id, Position = state.Obstacles.Positions[id].Position });
    }

    void AddEnemies(GameState state)
    {
        foreach (var id in state.Enemies)
        {
            var enemy = state.Enemies.Enemies[id];
            var health = state.Enemies.Healths[id];
            state.Enemies.Saws.TryGet(id, out var saw);
            Enemies.Add(new EnemyOutput
            {
                UniqueId = id,
                Id = enemy.Id,
                Level = enemy.Level,
                Position = state.Enemies.Positions[id].Position,
                Health = health.Health,
                TotalHealth = health.Total,
                MoveRange = new MoveRange { From = saw.From, To = saw.To, Orientation = saw.Orientation },
            });
        }
    }

    void AddPlayers(GameState state)
    {
        foreach (var id in state.Players)
        {
            var player = state.Players.Players[id];
            var health = state.Players.Healths[id];
            var description = state.Configuration.GetPlayerDescription(player.PlayerIndex)!;
            Players.Add(new PlayerOutput
            {
                UniqueId = id,
                Target = state.Players.Targets[id].Target,
                PlayerIndex = player.PlayerIndex,
                UserId = player.UserId,
                Position = state.Players.Positions[id].Position,
                Health = health.Health,
                TotalHealth = health.Total,
                Weapon = state.Players.Weapons[id].Weapon,
                Armors = description.Armors,
                Totems = description.Totems,
                Pets = description.Pets,
            });
        }
    }

    void AddPets(GameState state)
    {
        foreach (var id in state.Pets)
        {
            var pet = state.Pets.Pets[id];
            Pets.Add(new PetOutput { UniqueId = id, Id = pet.Id, Level = pet.Level, Position = state.Pets.Positions[id].Position });
        }
    }

    void AddBuddies(GameState state)
    {
        foreach (var id in state.Buddies)
        {
            var buddy = state.Buddies.Buddies[id];
            var equipment = state.Configuration.GetPlayerDescription(buddy.PlayerIndex)!.Buddies![buddy.Index];
            Buddies.Add(new BuddyOutput
            {
                UniqueId = id,
                Id = buddy.Id,
                Position = state.Buddies.Positions[id].Position,
                Weapon = equipment.Weapon,
                Armor = equipment.Armor,
                Totem1 = equipment.Totem1,
                Totem2 = equipment.Totem2,
            });
        }
    }

    void AddBullets(GameState state)
    {
        foreach (var id in state.Bullets)
            Bullets.Add(new BulletOutput { UniqueId = id, Position = state.Bullets.Positions[id].Position, BulletId = state.Bullets.Bullets[id].BulletId });
    }
}

public struct ObstacleOutput
{
    public UniqueId UniqueId;
    public int Id;
    public Point2F Position;
}

public struct EnemyOutput
{
    public UniqueId UniqueId;
    public int Id;
    public int Level;
    public Point2F Position;
    public int Health;
    public int TotalHealth;
    public MoveRange MoveRange;
}

/// <summary>The equipment arrays are those of the configuration: look, don't change.</summary>
public struct PlayerOutput
{
    public UniqueId UniqueId;
    public UniqueId Target;
    public PlayerIndex PlayerIndex;
    public UserId UserId;
    public Point2F Position;
    public int Health;
    public int TotalHealth;
    public Weapon Weapon;
    public Armor[]? Armors;
    public Totem[]? Totems;
    public Pet[]? Pets;
}

public struct PetOutput
{
    public UniqueId UniqueId;
    public int Id;
    public int Level;
    public Point2F Position;
}

public struct BuddyOutput
{
    public UniqueId UniqueId;
    public int Id;
    public Point2F Position;
    public Weapon Weapon;
    public Armor Armor;
    public Totem Totem1;
    public Totem Totem2;
}

public struct BulletOutput
{
    public UniqueId UniqueId;
    public Point2F Position;
    public int BulletId;
}

/// <summary>The track of a saw: so far to both sides of where it was placed.</summary>
public struct MoveRange
{
    public float From;
    public float To;
    public Orientation Orientation;

    public readonly float Length => From + To;

    public override readonly string ToString() => $"From: {From}, To: {To}, Orientation: {Orientation}";
}
