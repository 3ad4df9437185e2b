using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Server.Http;

/// <summary>Takes the logs that clients send. The server names the files itself, and keeps only the newest.</summary>
sealed class LogUploads(ServerContext context)
{
    const int MaxFiles = 100;

    readonly Lock gate = new();

    public async Task Serve(Exchange exchange)
    {
        if (!IsKnown(exchange.Token))
            await exchange.Send(Answer.Empty(StatusCodes.Status401Unauthorized));
        else
            await exchange.Send(exchange.ApplyFault() ?? Store(await exchange.ReadBody()));
    }

    bool IsKnown(string? token) => token != null && context.Switches.Current.UploadToken is { Length: > 0 } expected
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(token), Encoding.UTF8.GetBytes(expected));

    Answer Store(string log)
    {
        if (log == "")
            return Answer.Refused(ErrorCode.UnknownError);

        lock (gate)
        {
            var folder = Directory.CreateDirectory(context.LogsFolder);
            File.WriteAllText(Path.Combine(folder.FullName, FormattableString.Invariant($"{context.Now:yyyy-MM-dd_HH-mm-ss}_{Guid.NewGuid():N}.txt")), log);
            foreach (var old in folder.GetFiles("*.txt").OrderByDescending(file => file.LastWriteTimeUtc).Skip(MaxFiles))
                old.Delete();
        }

        return Answer.Json("{}");
    }
}
