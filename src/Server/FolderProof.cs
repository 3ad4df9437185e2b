using System.Net.Sockets;
using System.Text;

namespace Server;

/// <summary>
/// How a program finds the server of its data folder and tells it from any other: it asks a question that can be answered only with the folder's key.
/// The answer is for one address, so another program gains nothing by passing the question on to the server. The question is asked on the same
/// connection that is used afterwards, so what follows never reaches a program that has only taken the port.
/// </summary>
static class FolderProof
{
    const string ProofPath = "/proof/";
    const int QuestionLength = 64;

    /// <summary>More than the headers of an answer take.</summary>
    const int LongestAnswer = 4096;

    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(2);

    /// <summary>Leaves the address in the folder.</summary>
    public static void Announce(string folder, string address) => FileRetry.Run(() => File.WriteAllText(AddressFile(folder), address));

    /// <summary>The address that the last server of this folder has left there, on this machine.</summary>
    /// <exception cref="IOException">There is none.</exception>
    public static Uri Announced(string folder) =>
        Uri.TryCreate(File.ReadAllText(AddressFile(folder)), UriKind.Absolute, out var address) && address.IsLoopback
            ? address
            : throw new IOException($"{AddressFile(folder)} holds no address on this machine.");

    /// <summary>The address of the server that has this folder now; null when none proves it.</summary>
    public static async Task<string?> FindServer(string folder)
    {
        try
        {
            var address = Announced(folder);
            await using var connection = await Connect(folder, address, CancellationToken.None);
            return address.GetLeftPart(UriPartial.Authority);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or SocketException)
        {
            return null;
        }
    }

    /// <summary>A connection on which the server of this folder has proved itself, and nothing else was sent.</summary>
    /// <exception cref="IOException">Somebody else answers at the address.</exception>
    /// <exception cref="SocketException">Nobody answers there.</exception>
    public static async Task<Stream> Connect(string folder, Uri address, CancellationToken cancellation)
    {
        var secrets = Secrets.Read(folder) ?? throw new IOException($"{folder} has no key.");
        var (host, question) = (address.GetLeftPart(UriPartial.Authority), Secrets.NewToken());
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        patience.CancelAfter(Timeout);
        try
        {
            await socket.ConnectAsync(address.Host, address.Port, patience.Token);
            var connection = new NetworkStream(socket, ownsSocket: true);
            await connection.WriteAsync(Encoding.ASCII.GetBytes($"GET {ProofPath}{question} HTTP/1.1\r\nHost: {address.Authority}\r\n\r\n"), patience.Token);
            if (await ReadBody(connection, QuestionLength, patience.Token) != secrets.Sign(Statement(host, question)))
                throw new IOException($"{host} belongs to another program.");

            return connection;
        }
        catch (Exception exception)
        {
            socket.Dispose();
            if (exception is OperationCanceledException && !cancellation.IsCancellationRequested)
                throw new IOException($"{host} doesn't answer.", exception);
            throw;
        }
    }

    /// <summary>Null when the path asks no such question.</summary>
    public static string? Answer(Secrets secrets, string address, string path) =>
        path.Length == ProofPath.Length + QuestionLength && path.StartsWith(ProofPath, StringComparison.Ordinal)
            ? secrets.Sign(Statement(address, path[ProofPath.Length..]))
            : null;

    /// <summary>The body of an answer, as soon as it has that many letters; null when the answer ends before.</summary>
    static async Task<string?> ReadBody(Stream connection, int length, CancellationToken cancellation)
    {
        var (buffer, count) = (new byte[LongestAnswer], 0);
        while (await connection.ReadAsync(buffer.AsMemory(count), cancellation) is > 0 and var read)
        {
            count += read;
            if (buffer.AsSpan(0, count).IndexOf("\r\n\r\n"u8) is >= 0 and var end && count >= end + 4 + length)
                return Encoding.ASCII.GetString(buffer, end + 4, count - end - 4);
        }
        return null;
    }

    static string Statement(string address, string question) => $"{address} has the folder {question}";

    static string AddressFile(string folder) => Path.Combine(folder, "address");
}
