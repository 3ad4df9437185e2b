namespace Server.Storage;

/// <summary>Each mail is a row of its own, so sending one loads no player.</summary>
static class Mailboxes
{
    /// <summary>Gives the mail its id and time of sending, and tells the character's client. The sender sets when it expires.</summary>
    public static void SendMail(this UnitOfWork work, ObjectId character, MailDto mail)
    {
        mail.Id = ObjectId.New();
        mail.CreatedOn = work.Now;
        mail.Parameters ??= [];

        const string insert = "INSERT INTO mail (id, character, expires, content) VALUES ($1, $2, $3, $4)";
        work.Database.Write(insert, mail.Id, character, mail.ExpiredAt, StoredJson.Write(mail));
        work.Notify(character, NotifyFlags.NewMail);
    }

    /// <summary>The character's mails, the oldest first. Expired ones are deleted, unless a gift in them still waits.</summary>
    public static List<MailDto> ReadMail(this UnitOfWork work, ObjectId character)
    {
        const string delete = """
            DELETE FROM mail WHERE character = $1 AND expires <= $2 AND (content ->> '$.Attachment' IS NULL OR content ->> '$.Claimed')
            """;
        work.Database.Write(delete, character, work.Now);
        return work.Database.ReadAll("SELECT content FROM mail WHERE character = $1 ORDER BY rowid", row => row.Json<MailDto>(0), character);
    }

    /// <summary>Stores a mail of <see cref="ReadMail"/> after it was read or claimed.</summary>
    public static void UpdateMail(this UnitOfWork work, MailDto mail) =>
        work.Database.Write("UPDATE mail SET expires = $2, content = $3 WHERE id = $1", mail.Id, mail.ExpiredAt, StoredJson.Write(mail));

    public static void DeleteMail(this UnitOfWork work, ObjectId mail) => work.Database.Write("DELETE FROM mail WHERE id = $1", mail);
}
