namespace Server.Storage;

/// <summary>What each character's client has yet to hear of. Setting a flag loads no player.</summary>
static class ChangeFlags
{
    /// <summary>Tells the character's client, at its next poll, to fetch something anew.</summary>
    public static void Notify(this UnitOfWork work, ObjectId character, NotifyFlags flags) => work.Database.Write(
        "INSERT INTO change_flags (character, flags) VALUES ($1, $2) ON CONFLICT DO UPDATE SET flags = flags | $2 WHERE flags | $2 != flags", character, flags);

    public static void ClearFlags(this UnitOfWork work, ObjectId character, NotifyFlags flags) =>
        work.Database.Write("UPDATE change_flags SET flags = flags & ~$2 WHERE character = $1 AND flags & $2 != 0", character, flags);

    /// <summary>Returns all flags and clears them.</summary>
    public static NotifyFlags TakeFlags(this UnitOfWork work, ObjectId character) =>
        work.Database.Read("DELETE FROM change_flags WHERE character = $1 RETURNING flags", character) is long flags ? (NotifyFlags)flags : NotifyFlags.None;
}
