namespace Platform;

public enum SignInOutcome { Success, Cancelled, NoNetwork, Failed }

/// <summary>The token is empty unless the outcome is success.</summary>
public sealed record SignInAnswer(SignInOutcome Outcome, string Token = "");

/// <summary>A service that vouches for who the player is.</summary>
public sealed class SignIn(string service)
{
    public bool IsSignedIn { get; private set; }

    /// <summary>The token is the same for every sign-in of an installation, so that accounts are found again.</summary>
    public Operation<SignInAnswer> Ask()
    {
        var asking = new Promise<SignInAnswer>();
        void Answer(SignInOutcome outcome)
        {
            IsSignedIn = outcome == SignInOutcome.Success;
            asking.Keep(new(outcome, IsSignedIn ? $"{service}-{Device.Id}" : ""));
        }

        Services.Ask(service, "Sign in?",
            ("Sign in", () => Answer(SignInOutcome.Success)),
            ("No network", () => Answer(SignInOutcome.NoNetwork)),
            ("Fail", () => Answer(SignInOutcome.Failed)),
            ("Cancel", () => Answer(SignInOutcome.Cancelled)));
        return asking;
    }

    public void SignOut()
    {
        Services.Note(service, "sign out");
        IsSignedIn = false;
    }
}
