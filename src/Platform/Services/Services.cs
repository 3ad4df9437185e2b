using System.Security.Cryptography;
using System.Text;

namespace Platform;

/// <summary>A call to an outside service.</summary>
public sealed record ServiceCall(DateTime Time, string Service, string Text);

/// <summary>
/// The outside services have stand-ins here. Each writes its calls to this one list, for the developer console, asks for the outcome in a
/// dialog, and answers in a later frame, never inside the call.
/// </summary>
public static class Services
{
    const int MostCalls = 1000, KeySize = 32;

    /// <summary>Outcomes that are offered only with <see cref="OffersFaults"/>, to test the game.</summary>
    static readonly string[] faults = ["No network", "Fail", "Payment declined", "Bought before"];

    static readonly List<ServiceCall> calls = [];

    /// <summary>The latest calls, oldest first.</summary>
    public static IReadOnlyList<ServiceCall> Calls => calls;

    public static event Action<ServiceCall>? Called;

    /// <summary>The dialogs also offer to let a service fail.</summary>
    public static bool OffersFaults { get; set; }

    /// <summary>For services that only listen: analytics, attribution, social events, crash reports.</summary>
    public static void Note(string service, string text)
    {
        var call = new ServiceCall(Clock.Utc, service, text);
        if (calls.Count == MostCalls)
            calls.RemoveAt(0);
        calls.Add(call);
        Guard.Raise(Called, call);
    }

    /// <summary>Lets the player decide how the service answers; closing the dialog means the last outcome.</summary>
    internal static Dialog Ask(string service, string question, bool highlightsFirst, params (string Text, Action Happens)[] outcomes)
    {
        Note(service, question);
        var offered = outcomes.Where(outcome => OffersFaults || !faults.Contains(outcome.Text));
        return Dialogs.Show(new(SystemWindow.Translate(service), question, outcomes[^1].Happens, [.. offered.Select(o => (o.Text, (Action?)o.Happens))])
        {
            Emblem = $"link/{service.Replace(" ", "")}",
            HighlightsFirst = highlightsFirst,
        });
    }

    /// <summary>Signs with the key that the stand-ins share; it is made when it is first needed.</summary>
    internal static byte[] Sign(string text) => HMACSHA256.HashData(SharedKey(), Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// The server reads the key in its file. With another one, open payments would be refused, and linked accounts would lead to no game.
    /// </summary>
    internal static byte[] SharedKey()
    {
        var file = new SafeFile(FrameLoop.Options.StoreKeyFile ?? Path.Combine(Folders.Persistent, "store.key"));
        if (file.Read(data => data.Length == KeySize ? data : throw new InvalidDataException("it has the wrong length")) is { } key)
            return key;

        file.Write(RandomNumberGenerator.GetBytes(KeySize));
        return SharedKey();
    }

    internal static void Reset()
    {
        SignIn.Reset();
        calls.Clear();
        OffersFaults = false;
        Called = null;
    }
}
