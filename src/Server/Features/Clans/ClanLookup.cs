using Server.Players;
using Server.Storage;
using Shared.Types.Dtos.Profile;

namespace Server.Features.Clans;

/// <summary>Gets clans into a unit of work, and out of the database.</summary>
static class ClanLookup
{
    /// <summary>Keeps the tags of clans apart from those of players.</summary>
    const long FirstTagNumber = 1L << 31;

    /// <summary>Null when there is no such clan, or it has dissolved.</summary>
    public static Clan? FindClan(this UnitOfWork work, ObjectId id) => work.Database.Read("SELECT content FROM clans WHERE id = $1", id) is string stored
        ? work.Find(id, () => new Clan(work, StoredJson.Read<ClanState>(stored), stored))
        : null;

    public static Clan? FindClanOf(this UnitOfWork work, ObjectId character) =>
        work.Database.Read("SELECT clan FROM clan_members WHERE character = $1", character) is string id ? work.FindClan(ObjectId.Parse(id)) : null;

    /// <summary>A refusal for a player without one.</summary>
    public static Clan OwnClan(this Player player) => player.Work.FindClanOf(player.Id) ?? throw new Refusal(ErrorCode.ClanMissed);

    /// <summary>The oldest first. The made-up ones are among them only after <see cref="MadeUpClans.Populate"/>.</summary>
    public static List<Clan> AllClans(this UnitOfWork work) =>
        work.Database.ReadAll("SELECT id FROM clans ORDER BY number", row => row.Id(0)).ConvertAll(id => work.FindClan(id)!);

    /// <summary>The profiles with their clans, in the order of the ids; unknown ones are left out.</summary>
    public static List<ProfileDto> ReadProfilesWithClans(this UnitOfWork work, IEnumerable<ObjectId> characters) =>
        [.. characters.Select(work.FindProfileWithClan).OfType<ProfileDto>()];

    public static ProfileDto? FindProfileWithClan(this UnitOfWork work, ObjectId character)
    {
        if (work.FindClanOf(character) is { } clan)
            return clan.ProfileOf(clan.Member(character), clan.Power);

        var profile = work.FindProfile(character);
        if (profile is not null && work.IsMadeUp(character))
            MadeUpPlayers.ShowActivity(profile, work.Now);
        return profile;
    }

    /// <summary>Names that differ only in case are one name.</summary>
    public static string NameKey(string name) => name.ToUpperInvariant();

    public static bool IsClanNameFree(this UnitOfWork work, string name, ObjectId except = default) =>
        work.Database.Read("SELECT 1 FROM clans WHERE name = $1 AND id != $2", NameKey(name), except) is null;

    /// <summary>Gives the clan its id, number and tag. It has no members yet.</summary>
    public static Clan AddClan(this UnitOfWork work, ClanState state)
    {
        state.Id = ObjectId.New();
        state.Number = (long)work.Database.Read("INSERT INTO clans (id, name, content) VALUES ($1, $2, '{}') RETURNING number", state.Id, NameKey(state.Name))!;
        state.Tag = NewPlayer.Tag(FirstTagNumber + state.Number);
        return work.Add(state.Id, new Clan(work, state, stored: null));
    }

    public static void Dissolve(this Clan clan)
    {
        foreach (var table in (string[])["clan_applications", "clan_messages", "clan_plans"])
            clan.Work.Database.Write($"DELETE FROM {table} WHERE clan = $1", clan.Id);
        clan.Work.Database.Write("DELETE FROM clans WHERE id = $1", clan.Id);
    }
}
