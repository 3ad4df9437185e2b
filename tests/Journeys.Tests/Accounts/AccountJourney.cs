using System.Text.RegularExpressions;
using Game.UI.Views;
using PellucorSDK;
using Platform;

namespace Journeys.Tests;

/// <summary>The steps in the account overlay, whose buttons are named after the keys of their texts. No secret may have reached a log at the end.</summary>
public abstract partial class AccountJourney : Journey
{
    protected const string Email = "robin@example.com";

    readonly List<string> secrets = [];

    protected SocialController Social => Player.Service<SocialController>();
    protected ServerAuthorizationModel Authorization => Player.Service<ServerAuthorizationModel>();

    /// <summary>The code in the newest letter of the server's mail folder.</summary>
    protected string Code =>
        SixDigits().Match(File.ReadAllText(Directory.GetFiles(Path.Combine(Server.DataFolder, "mail")).MaxBy(File.GetLastWriteTimeUtc)!)).Value;

    protected string WrongCode => Code == "111111" ? "222222" : "111111";

    public override void Dispose()
    {
        var lines = Player.Logged.Select(entry => entry.Text).Concat(Server.Logged).Concat(Services.Calls.Select(call => call.Text)).ToList();
        base.Dispose();
        GC.SuppressFinalize(this);

        // Tokens and proofs are 64 hexadecimal digits. So is a request's id, which opens nothing without its code.
        Assert.DoesNotContain(lines, line => Token().IsMatch(line) || secrets.Exists(secret => line.Contains($"\"code\":{secret}")));
    }

    protected static string TextOf(string key) => LocalizationManager.Instance.GetText(key);

    protected void OpenOverlay()
    {
        Social.ProceedOrvellIdConnect();
        Player.See<CanvasWindow>();
    }

    protected void CloseOverlay()
    {
        Player.Tap("close", near: ViewNames.HEADER);
        Player.SeeNo<CanvasWindow>();
    }

    /// <summary>The choice of services. On a tall screen it is one window with the address.</summary>
    protected void SeeServices() => Player.Until(() => Player.CanTap("Welcome.With.google"));

    protected void GoToAddress()
    {
        Player.Until(() => Player.Sees<EmailOrFacebookWindow>() || Player.Sees<LoginWithEmailWindow>());
        if (!Player.Sees<LoginWithEmailWindow>())
            Player.Tap("Welcome.Email");
    }

    /// <summary>From the choice of services or the window for the address, to the window for the code.</summary>
    protected void AskForCode(string email = Email)
    {
        GoToAddress();
        Player.Type(email);
        Player.Tap("LoginWithEmail.Submit");
        Player.See<CodeEnteringWindow>();
    }

    protected void EnterCode(string code)
    {
        secrets.Add(code.TrimStart('0'));
        Player.See<CodeInputField>().ClearCode();
        Player.Type(code);
        Player.Press(Key.Enter);
    }

    protected void SignInByCode(string email = Email)
    {
        AskForCode(email);
        EnterCode(Code);
        Player.Tap("SuccessfulConnection.Accept");
        Player.See<MainWindow>();
    }

    protected void SignOut(bool remember)
    {
        Player.Tap("Main.SignOut");
        if (Player.See<SignOutWindow>().Object.Get<Toggle>(Find.Children)!.On != remember)
            Player.Tap("SignOut.Remember");
        Player.Tap("SignOut.Submit");
        Player.SeeNo<SignOutWindow>();
    }

    protected void SeeError(int code)
    {
        Player.Expect("response code: 400");
        Player.See(TextOf($"ErrorWindow.Title.ErrorCode{code}"));
        Player.Until(() => Player.CanTap("ErrorWindow.Close"));
        Player.Press(Key.Enter);
        Player.SeeNo<ErrorWindow>();
    }

    /// <summary>Waits for the restart that follows a restore.</summary>
    protected void AwaitRestart()
    {
        var run = Root.Context.Lifetime;
        Player.Until(() => run.IsTerminated && !Root.Context.Lifetime.IsTerminated);
        Player.WaitUntilLoaded();
    }

    protected void OpenSettingsRow(string button, string row)
    {
        Player.Tap(nameof(SettingsHudButton));
        Player.ScrollTo(row);
        Player.Tap(button, near: row);
    }

    [GeneratedRegex(@"(?m)^\d{6}$")]
    private static partial Regex SixDigits();

    [GeneratedRegex("""(?<!"requestId":")[0-9a-f]{64}""")]
    private static partial Regex Token();
}
