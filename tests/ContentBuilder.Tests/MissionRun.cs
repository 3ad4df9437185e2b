using Battle.Tests.Battles;
using ContentBuilder.Campaign;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Room = Battle.Tests.Battles.Room;

namespace ContentBuilder.Tests;

/// <summary>
/// The simulated hero plays a mission from its first room to its last, as the game would lead him: his wounds go with him, perks come by chance,
/// and he asks the angel for health when he needs it.
/// </summary>
/// <param name="hero">His gear; without it he has bare hands.</param>
sealed class MissionRun(BundleDescription bundle, MissionDescription mission, Hero? hero, int seed)
{
    const int MostTicks = 30 * 180;

    readonly ConstantDescription constants = bundle.KalvoDescriptions.Constants;
    readonly Random random = new(seed);
    readonly List<PlayerPassiveAbility> perks = [];
    int health, fullHealth;

    public int Ticks { get; private set; }
    public double HealthLeft => (double)health / fullHealth;

    /// <summary>Gives the level in which the run ended, or nothing when it was won.</summary>
    public string? Play()
    {
        health = fullHealth = BaseHealth;
        if (mission.ChapterId != ChapterId.Tutorial) Learn();
        foreach (var step in mission.Steps)
        {
            var path = $"{mission.ChapterId}/{mission.MissionId}/{step.Category}/{random.Next(step.LevelsDescription[0].End + 1)}";
            var room = Enter(path, step);
            new SimulatedHero(room).Play(MostTicks);
            Ticks += room.Engine.Tick;
            if (room.Engine.State.ExitState != ExitReason.Success) return $"{path}: {room.Engine.State.ExitState} after {room.Engine.Tick} ticks";

            health = room.Health;
            if (step.Category == ChapterStepCategory.Angels && HealthLeft < 0.6)
                health = Math.Min(fullHealth, health + (int)(constants.PercentRecoveryHealthAngel * BaseHealth));
            else if (step.LevelUp > 0 || step.Category is ChapterStepCategory.Angels or ChapterStepCategory.Roulette)
                Learn();
        }
        return null;
    }

    int BaseHealth => hero?.Health ?? constants.PlayerHealth;

    Room Enter(string path, ChapterStepDescription step)
    {
        var room = new GameRooms(bundle).Create(path, fullHealth).With([.. perks]);
        (room.Seed, room.Modifiers.IsCanExitWithoutEnterDoor) = (random.Next(), step == mission.Steps[^1]);

        var player = room.Player;
        player.Health = health;
        player.Weapon = Worn<WeaponDescription, Weapon>((id, level) => new() { Id = id, Level = level }).FirstOrDefault(new Weapon { Id = 1 });
        player.Armors = Worn<ArmorDescription, Armor>((id, level) => new() { Id = id, Level = level });
        player.Totems = Worn<TotemDescription, Totem>((id, level) => new() { Id = id, Level = level });
        player.Pets = Worn<PetDescription, Pet>((id, level) => new() { Id = id, Level = level });
        player.Talents = new PlayerTalents { IncreaseDamage = Learnt(TalentType.Damage), IncreaseHpRecoveryFromHearts = Learnt(TalentType.HpRecovery) };
        return room;
    }

    TWorn[] Worn<TItem, TWorn>(Func<int, int, TWorn> wear) =>
        [.. (hero?.Items ?? []).Where(worn => worn.Item is TItem).Select(worn => wear(worn.Item.Id, worn.Level))];

    int Learnt(TalentType talent) => hero?.Talents.GetValueOrDefault(talent)?.Value ?? 0;

    void Learn()
    {
        var pool = bundle.KalvoDescriptions.Abilities
            .Where(row => (int)row.ChapterId <= Math.Max(1, (int)mission.ChapterId) && perks.Count(perk => perk == row.Ability) < row.Count)
            .ToList();
        perks.Add(pool[random.Next(pool.Count)].Ability);

        var gain = perks[^1] == PlayerPassiveAbility.HpBoost ? (int)(constants.PercentHpBoost * BaseHealth) : 0;
        (health, fullHealth) = (health + gain, fullHealth + gain);
    }
}
