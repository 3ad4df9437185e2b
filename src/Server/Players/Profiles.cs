using Server.Features.Clans;
using Server.Storage;
using Shared.Types.Dtos.Profile;

namespace Server.Players;

/// <summary>
/// Players as others see them. A profile is stored beside its account whenever that is saved, so a list of members or opponents loads no player.
/// The table is also where a character's account is looked up.
/// </summary>
static class Profiles
{
    /// <summary>How stale <see cref="PlayerState.LastActivity"/> may get; a poll that changes nothing else should not write.</summary>
    public static readonly TimeSpan ActivityResolution = TimeSpan.FromMinutes(1);

    static readonly TimeSpan OnlineTimeout = TimeSpan.FromMinutes(3);

    /// <summary>With the changes of this unit of work, and without a clan; null when there is no such character.</summary>
    public static ProfileDto? FindProfile(this UnitOfWork work, ObjectId character)
    {
        const string select = "SELECT account, content FROM profiles WHERE character = $1";
        if (work.Database.ReadAll(select, row => (Account: row.Id(0), Text: row.Text(1)), character) is not [var stored])
            return null;

        var profile = work.FindLoaded<Player>(stored.Account) is { } player ? ToProfile(player) : StoredJson.Read<ProfileDto>(stored.Text);
        profile.OnlineStatus = work.Now - profile.LastActivity < OnlineTimeout;
        return profile;
    }

    /// <summary>In the order of the ids; unknown ones are left out.</summary>
    public static List<ProfileDto> ReadProfiles(this UnitOfWork work, IEnumerable<ObjectId> characters) =>
        [.. characters.Select(work.FindProfile).OfType<ProfileDto>()];

    public static ObjectId? FindAccountOf(this Database database, ObjectId character) =>
        database.Read("SELECT account FROM profiles WHERE character = $1", character) is string id ? ObjectId.Parse(id) : null;

    public static ObjectId? FindCharacterOf(this Database database, ObjectId account) =>
        database.Read("SELECT character FROM profiles WHERE account = $1", account) is string id ? ObjectId.Parse(id) : null;

    /// <summary>Also tells the clan when something has changed that a list of members shows.</summary>
    public static void WriteProfile(this Player player)
    {
        var profile = ToProfile(player);
        if (player.Work.Database.Read("SELECT content FROM profiles WHERE character = $1", player.Id) is string before
            && LookOf(StoredJson.Read<ProfileDto>(before)) != LookOf(profile))
            player.Work.FindClanOf(player.Id)?.Notify(NotifyFlags.ClanStateUpdated);

        const string upsert = """
            INSERT INTO profiles (character, account, power, content) VALUES ($1, $2, $3, $4)
            ON CONFLICT DO UPDATE SET power = $3, content = $4 WHERE content != $4
            """;
        player.Work.Database.Write(upsert, player.Id, player.State.AccountId, player.Character.Power, StoredJson.Write(profile));
    }

    static (string Name, int Level, int Power, AvatarType? Avatar) LookOf(ProfileDto profile) =>
        (profile.Name, profile.Level, profile.Power, profile.Avatar?.CurrentAvatar);

    static ProfileDto ToProfile(Player player)
    {
        var character = player.Character;
        var furthest = player.FurthestRecord();
        return new()
        {
            CharacterId = character.Id,
            Name = character.Name,
            Level = character.Level,
            Xp = character.Xp,
            Power = character.Power,
            CampaignChapter = furthest.Chapter,
            CampaignMission = furthest.Mission,
            CampaignLevel = furthest.Level,
            LastActivity = player.State.LastActivity,
            Equipments =
            [
                .. player.Inventory.Equipment.Where(item => item.SlotType != SlotType.None)
                    .Select(item => new ProfileEquipmentDto { DescriptorId = item.DescriptorId, Level = item.Level, Slot = item.SlotType }),
            ],
            Talents = character.Talents.Items.ConvertAll(talent => new ProfileTalentDto { DescriptorId = talent.DescriptorId, Level = talent.Level }),
            Statistics = character.Statistics,
            Avatar = character.Avatar,
        };
    }
}
