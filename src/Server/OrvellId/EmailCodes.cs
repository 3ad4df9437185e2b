using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Server.Storage;

namespace Server.OrvellId;

/// <summary>An address whose code was entered, and the outside account that waits to be linked to it, if any.</summary>
sealed record ProvedAddress(string Email, string LinkOffer);

/// <summary>
/// The six digits that prove an address. Nothing is sent: the letter is a file in the mail folder. An address has one code at a time, and wrong
/// tries are counted for the address, not for the code, so asking again brings no further tries.
/// </summary>
sealed partial class EmailCodes(ServerContext context, DateTime now)
{
    const int MaxWrongTries = 5, MaxAddressLength = 254;

    /// <summary>How long a code is valid, and how long a wrong try counts.</summary>
    static readonly TimeSpan Lifetime = TimeSpan.FromMinutes(10);

    Database Database => context.Database;

    /// <summary>In lower case; none for what is no address.</summary>
    public static string? Normalize(string? email) => email is { Length: <= MaxAddressLength } && Address().IsMatch(email) ? email.ToLowerInvariant() : null;

    /// <summary>The minutes until the address may ask for a code again; none when it may.</summary>
    public int? MinutesLocked(string email)
    {
        const string select = "SELECT time FROM id_wrong_codes WHERE email = $1 AND time > $2 ORDER BY time DESC LIMIT 1 OFFSET $3";
        var tries = Database.ReadAll(select, row => row.Time(0), email, now - Lifetime, MaxWrongTries - 1);
        return tries is [var first] ? (int)Math.Ceiling((first + Lifetime - now).TotalMinutes) : null;
    }

    /// <summary>Writes the letter and returns the id under which its code is to be entered.</summary>
    public string Send(string email, string? linkToken)
    {
        const string insert = "INSERT OR REPLACE INTO id_codes (email, request, code, link_offer, expires) VALUES ($1, $2, $3, $4, $5)";
        var (requestId, code) = (Secrets.NewToken(), RandomNumberGenerator.GetInt32(1_000_000));
        Database.Write(insert, email, Secrets.Hash(requestId), HashCode(requestId, $"{code}"), ServiceLinks.OfferOf(linkToken), now + Lifetime);

        Directory.CreateDirectory(context.MailFolder);
        var letter = $"To: {email}\nSubject: Your Orvell ID code\n\n{code:D6}\n\nIt is good for {Lifetime.TotalMinutes} minutes.\n";
        FileRetry.Run(() => File.WriteAllText(LetterTo(email), letter));
        return requestId;
    }

    /// <summary>The right code counts once.</summary>
    /// <param name="code">As a number: 012345 is "12345".</param>
    /// <param name="error">Why there is no result.</param>
    /// <param name="minutesLocked">With <see cref="ServiceError.TooManyWrongCodes"/>: how long that lasts.</param>
    public ProvedAddress? Check(string? requestId, string? code, out ServiceError error, out int? minutesLocked)
    {
        const string select = "SELECT email, link_offer, expires, code = $2 FROM id_codes WHERE request = $1";
        var found = Database.ReadAll(
            select, row => (Address: new ProvedAddress(row.Text(0), row.Text(1)), Expires: row.Time(2), IsRight: row.Number(3) != 0),
            Secrets.Hash(requestId ?? ""), HashCode(requestId, code));
        error = ServiceError.RequestExpired;
        minutesLocked = null;
        if (found is not [var (address, expires, isRight)])
            return null;

        var isValid = now < expires;
        if (isValid && !isRight)
        {
            CountWrongTry(address.Email);
            error = ServiceError.CodeNotValid;
            minutesLocked = MinutesLocked(address.Email);
            if (minutesLocked is null)
                return null;
        }

        Database.Write("DELETE FROM id_codes WHERE email = $1", address.Email);
        if (Directory.Exists(context.MailFolder))
            FileRetry.Run(() => File.Delete(LetterTo(address.Email)));
        error = minutesLocked is null ? ServiceError.CodeExpired : ServiceError.TooManyWrongCodes;
        return isValid && isRight ? address : null;
    }

    /// <summary>With the request's id, which is not stored: a million codes are quickly tried.</summary>
    static byte[] HashCode(string? requestId, string? code) => Secrets.Hash($"{requestId} {code}");

    [GeneratedRegex(@"^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}\z")]
    private static partial Regex Address();

    void CountWrongTry(string email)
    {
        Database.Write("DELETE FROM id_wrong_codes WHERE time <= $1", now - Lifetime);
        Database.Write("INSERT INTO id_wrong_codes (email, time) VALUES ($1, $2)", email, now);
    }

    string LetterTo(string email) => Path.Combine(context.MailFolder, $"letter-{Convert.ToHexStringLower(Secrets.Hash(email))[..12]}.txt");
}
