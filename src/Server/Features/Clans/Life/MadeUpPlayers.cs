using System.Numerics;
using Server.Players;
using Settings.Game;
using Shared.Types.Dtos.Profile;

namespace Server.Features.Clans;

/// <summary>
/// The other players of a server that has only one. Each is an ordinary account without a device, and all about it follows from its seed and from
/// how far it has come in the game.
/// </summary>
static class MadeUpPlayers
{
    /// <summary>About what the best items and talents of the game add up to.</summary>
    public const int HighestPower = 1500;

    const int MostNameTries = 100;

    /// <summary>The progress from which on a slot is filled.</summary>
    static readonly (SlotType Slot, double From)[] Slots =
    [
        (SlotType.Weapon, 0), (SlotType.Armor, 0), (SlotType.LeftTotem, 0.02), (SlotType.LeftPet, 0.05), (SlotType.RightTotem, 0.1), (SlotType.RightPet, 0.16),
    ];

    public static bool IsMadeUp(this UnitOfWork work, ObjectId character) =>
        work.Database.Read("SELECT 1 FROM made_up_players WHERE character = $1", character) is not null;

    /// <summary>
    /// A made-up player with a power between these who is in no clan, waits for none, and was not sent away by this clan as far as its chat goes back.
    /// Null when there is none. If such players were not used again, a founder who lets nobody in would have new ones made for ever.
    /// </summary>
    public static Player? FindFree(Clan clan, int least, int most)
    {
        const string select = """
            SELECT character FROM made_up_players JOIN profiles USING (character)
            WHERE power BETWEEN $1 AND $2
                AND character NOT IN (SELECT character FROM clan_members)
                AND character NOT IN (SELECT character FROM clan_applications WHERE expires > $3)
                AND character NOT IN (SELECT coalesce(content ->> '$.MemberId', '') FROM clan_messages WHERE clan = $4)
            ORDER BY random() LIMIT 1
            """;
        return clan.Work.Database.Read(select, least, most, clan.Work.Now, clan.Id) is string id ? clan.Work.FindPlayer(ObjectId.Parse(id)) : null;
    }

    /// <summary>A new player without a clan, with this power or a little more, as far as the game's items go. Its profile can be read at once.</summary>
    public static Player Create(UnitOfWork work, int power)
    {
        var player = work.CreatePlayer();
        var character = player.Character;
        var number = player.State.AnalyticsId;
        var random = RandomOf(number);
        player.State.Seed = random.Next();

        // There are some thousand names. When hardly any is left, the player keeps the first one, which has a number that nobody else has.
        var (firstName, tries) = (character.Name, 0);
        do
            character.Name = tries++ < MostNameTries ? MadeUpNames.ForPlayer(random) : firstName;
        while (work.Database.Write("INSERT OR IGNORE INTO made_up_players (character, name) VALUES ($1, $2)", player.Id, character.Name) == 0);

        // Dealt like cards: the members of a clan are made one after the other, and two alike in a row would look like one player.
        var avatars = work.Settings.Avatars.Where(row => row.Type != AvatarType.AvatarFacebook).ToArray();
        if (avatars.Length > 0)
        {
            RandomOf(number / avatars.Length).Shuffle(avatars);
            character.Avatar.CurrentAvatar = avatars[number % avatars.Length].Type;
        }

        character.TutorProgress.IsFinished = true;
        Train(player, power);
        return player;
    }

    /// <summary>Gives the player the least equipment, talents and experience with which it has this power.</summary>
    public static void Train(Player player, int power)
    {
        var (low, high) = (0.0, 1.0);
        for (var step = 0; step < 8; step++)
        {
            var middle = (low + high) / 2;
            Equip(player, middle);
            if (player.Character.Power >= power)
                high = middle;
            else
                low = middle;
        }

        Equip(player, high);
        WriteHistory(player);
        player.Save();
    }

    /// <summary>They make no calls, so their comings and goings are read from the clock: each plays for a while every few hours.</summary>
    public static void ShowActivity(ProfileDto profile, DateTime now)
    {
        var random = new Random(profile.Name.Aggregate(0, (seed, letter) => seed * 31 + letter));
        var period = TimeSpan.FromMinutes(random.Next(90, 900));
        var sinceArrival = TimeSpan.FromTicks((now.Ticks + random.NextInt64(period.Ticks)) % period.Ticks);
        var away = sinceArrival - TimeSpan.FromMinutes(random.Next(30, 80));
        if (away > TimeSpan.Zero && now - away > profile.LastActivity)
            profile.LastActivity = now - away;
        if (away > TimeSpan.Zero)
            return;

        profile.OnlineStatus = true;
        profile.LastActivity = now;
    }

    /// <summary>Mixes the seed. Seeds at equal distances give random numbers at equal distances, so every few accounts would be alike.</summary>
    static Random RandomOf(long number) => new((int)BitOperations.Crc32C(0, (ulong)number));

    static int SeedOf(Player player) => player.State.Seed ?? (int)player.State.AnalyticsId * 7919;

    /// <param name="progress">From 0 for a beginner to 1 for the best that the game has.</param>
    static void Equip(Player player, double progress)
    {
        var (settings, character) = (player.Settings, player.Character);
        var random = new Random(SeedOf(player));
        character.Inventory.Items.Clear();
        foreach (var (slot, from) in Slots)
        {
            var (luck, taste) = (0.75 + random.NextDouble() / 2, random.NextDouble());
            if (progress >= from && FindItem(settings, slot, Math.Min(progress * luck, 1), taste) is { } item)
                character.Inventory.Items.Add(item);
        }

        character.Talents.Items =
        [
            .. settings.Talents
                .Select(row => new TalentDto { DescriptorId = row.Id, Level = Math.Min((int)(row.MaxLevel * progress + random.NextDouble()), row.MaxLevel) })
                .Where(talent => talent.Level > 0),
        ];
        character.Power = player.State.BasePower + Power.Rate(settings, character);
    }

    static EquipmentItemDto? FindItem(GameSettings settings, SlotType slot, double progress, double taste)
    {
        var kind = slot.Holds();
        var rarities = settings.AllEquipment().Where(row => row.Type == kind).GroupBy(row => row.Rarity).OrderBy(group => group.Key).ToList();
        if (rarities.Count == 0)
            return null;

        var rows = rarities[Math.Min((int)(progress * rarities.Count), rarities.Count - 1)].ToList();
        var descriptor = rows[(int)(taste * rows.Count)];
        var item = descriptor.NewItem();
        item.Level = 1 + (int)((descriptor.MaxLevel - 1) * Math.Sqrt(progress));
        item.SlotType = slot;
        return item;
    }

    /// <summary>
    /// Real players have about a level for each 10 of their power and a battle for each 7, and have won half as many missions. Nothing of it ever falls when
    /// a player is trained again.
    /// </summary>
    static void WriteHistory(Player player)
    {
        var (settings, character) = (player.Settings, player.Character);
        var random = new Random(SeedOf(player));
        var pace = 0.8 + 0.4 * random.NextDouble();
        if (settings.Levelups.OrderBy(row => row.Level).SkipLast(1).ToList() is [_, ..] levels)
        {
            var level = levels[Math.Min(Math.Max((int)(character.Power * pace / 10), character.Level), levels.Count) - 1];
            character.Level = level.Level;
            character.Xp = level.CumulativeXp;
        }

        var won = character.Campaign.Missions.Count;
        var battles = Math.Max((int)(character.Power * pace / 7), won);
        character.Campaign.Missions =
        [
            .. settings.CampaignMissions.Where(row => row.Type == MissionType.Campaign).OrderBy(row => (row.Chapter, row.Mission))
                .Take(Math.Max(battles / 2, won))
                .Select(row => new CampaignMissionDto { Chapter = row.Chapter, Mission = row.Mission, Level = row.NumberOfLevels }),
        ];
        won = character.Campaign.Missions.Count;
        Raise(character.Statistics.Campaign, battles, won, random);
        Raise(character.Statistics.Snapshot, battles / 8, won / 8, random);
    }

    static void Raise(StatisticsByModeDto totals, int battles, int missions, Random random)
    {
        totals.TotalBattles = Math.Max(totals.TotalBattles, battles);
        totals.TotalPassedMissions = Math.Max(totals.TotalPassedMissions, missions);
        totals.TotalPassedLevels = Math.Max(totals.TotalPassedLevels, battles * random.Next(6, 10));
        totals.KilledMonsters = Math.Max(totals.KilledMonsters, battles * random.Next(35, 60));
        totals.KilledBosses = Math.Max(totals.KilledBosses, battles / 3);
    }
}
