using System.Text.RegularExpressions;

namespace Server;

/// <summary>
/// Somebody's account at a sign-in service, as the stand-in of that service vouches for it. Its proof is "service.name.secret", and its id is a
/// hash of the proof: the id tells nothing of the proof, and no proof can be bent to stand for another id.
/// </summary>
sealed partial record OutsideAccount(string Service, string Id, string Name)
{
    public const string Facebook = "facebook", Google = "google", GooglePlay = "googleplay", Apple = "appleid", GameCenter = "gamecenter";

    /// <summary>None for a text that is no proof of this service.</summary>
    public static OutsideAccount? Verify(string service, string? proof) =>
        Proof().Match(proof ?? "") is { Success: true, Groups: var parts } && parts["service"].Value == service
            ? new(service, Convert.ToHexStringLower(Secrets.Hash(proof!))[..32], parts["name"].Value)
            : null;

    /// <summary>Checks a proof where the caller also names the account; none when the proof is that of another.</summary>
    public static OutsideAccount? Verify(string service, string? proof, string? claimedId) =>
        Verify(service, proof) is { } account && account.Id == claimedId ? account : null;

    [GeneratedRegex(@"^(?<service>[a-z]+)\.(?<name>[A-Za-z]{1,32})\.[0-9a-f]{64}\z")]
    private static partial Regex Proof();
}
