namespace Server;

/// <summary>
/// How a program finds the server of its data folder and tells it from any other: only who can read the folder's key knows the answer to a question.
/// The answer is for one address, so no other program can pass the question on.
/// </summary>
static class FolderProof
{
    const string ProofPath = "/proof/";
    const int QuestionLength = 64;

    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(2);

    /// <summary>Leaves the address in the folder.</summary>
    public static void Announce(string folder, string address) => File.WriteAllText(AddressFile(folder), address);

    /// <summary>The address of the server that has this folder now; null when none proves it.</summary>
    public static async Task<string?> FindServer(string folder)
    {
        using var client = new System.Net.Http.HttpClient(new System.Net.Http.SocketsHttpHandler { UseProxy = false }) { Timeout = Timeout };
        try
        {
            if (Secrets.Read(folder) is not { } secrets || !Uri.TryCreate(File.ReadAllText(AddressFile(folder)), UriKind.Absolute, out var address) || !address.IsLoopback)
                return null;

            var (host, question) = (address.GetLeftPart(UriPartial.Authority), Secrets.NewToken());
            return await client.GetStringAsync(host + ProofPath + question) == secrets.Sign(Statement(host, question)) ? host : null;
        }
        catch (Exception exception) when (exception is System.Net.Http.HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Null when the path asks no such question.</summary>
    public static string? Answer(Secrets secrets, string address, string path) =>
        path.Length == ProofPath.Length + QuestionLength && path.StartsWith(ProofPath, StringComparison.Ordinal)
            ? secrets.Sign(Statement(address, path[ProofPath.Length..]))
            : null;

    static string Statement(string address, string question) => $"{address} has the folder {question}";

    static string AddressFile(string folder) => Path.Combine(folder, "address");
}
