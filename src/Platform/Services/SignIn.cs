using System.Security.Cryptography;
using System.Text;

namespace Platform;

public enum SignInOutcome { Success, Cancelled, NoNetwork, Failed }

/// <summary>The texts are empty unless the outcome is success.</summary>
public sealed record SignInAnswer(SignInOutcome Outcome, string Token = "", string UserId = "", string UserName = "");

/// <summary>
/// A service that vouches for who the player is. It knows two people, whose secrets come from the stand-ins' key: every installation with that
/// key finds the same accounts. A token is "service.name.secret", and the user's id is its hash, so a server needs nothing else to check it.
/// </summary>
public sealed class SignIn
{
    static readonly Dictionary<string, SignIn> services = [];

    readonly string service;

    SignIn(string service) => this.service = service;

    public static SignIn Facebook => Of("Facebook");
    public static SignIn Google => Of("Google");
    public static SignIn GooglePlay => Of("Google Play");
    public static SignIn Apple => Of("Apple ID");
    public static SignIn GameCenter => Of("Game Center");

    /// <summary>Who is signed in, if anybody.</summary>
    public SignInAnswer? Current { get; private set; }

    public bool IsSignedIn => Current != null;
    public bool IsConfigured { get; private set; }

    /// <summary>Tells the service what the game wants of its sign-ins.</summary>
    public void Configure(string wanted)
    {
        Services.Note(service, $"configure: {wanted}");
        IsConfigured = true;
    }

    /// <summary>Stopping the operation takes the question back.</summary>
    public Operation<SignInAnswer> Ask()
    {
        var asking = new Question();
        void Answer(SignInAnswer answer)
        {
            if (asking.IsDone)
                return;

            Current = answer.Outcome == SignInOutcome.Success ? answer : null;
            asking.Answer(answer);
        }

        asking.Dialog = Services.Ask(service, SystemWindow.Translate("Choose an account"), highlightsFirst: true,
            ("Robin", () => Answer(Vouch("Robin"))),
            ("Marian", () => Answer(Vouch("Marian"))),
            ("No network", () => Answer(new(SignInOutcome.NoNetwork))),
            ("Fail", () => Answer(new(SignInOutcome.Failed))),
            ("Cancel", () => Answer(new(SignInOutcome.Cancelled))));
        return asking;
    }

    /// <summary>While somebody is signed in, gives the last answer again, without a question. When nobody is, it asks.</summary>
    public Operation<SignInAnswer> Renew()
    {
        if (Current is not { } current)
            return Ask();

        var renewing = new Promise<SignInAnswer>();
        Services.Note(service, "another token");
        FrameLoop.Post(() => renewing.Keep(current));
        return renewing;
    }

    public void SignOut()
    {
        Services.Note(service, "sign out");
        Current = null;
    }

    internal static void Reset() => services.Clear();

    static SignIn Of(string service) => services.TryGetValue(service, out var known) ? known : services[service] = new(service);

    SignInAnswer Vouch(string name)
    {
        var account = $"{service.Replace(" ", "").ToLowerInvariant()}.{name}";
        var token = $"{account}.{Convert.ToHexStringLower(Services.Sign(account))}";
        return new(SignInOutcome.Success, token, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)))[..32], name);
    }

    sealed class Question : Operation<SignInAnswer>
    {
        public Dialog? Dialog { private get; set; }

        public void Answer(SignInAnswer answer) => Finish(answer);

        public override void Stop()
        {
            base.Stop();
            if (Dialog != null)
                Dialogs.Withdraw(Dialog);
        }
    }
}
