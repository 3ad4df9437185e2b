namespace PellucorSDK;

/// <summary>The proof of a device with Game Center of who its player is.</summary>
public sealed record GameCenterSignature(string playerId, string publicKey, string signature, string salt, ulong timestamp);

/// <summary>The player's name with both forms of the proof; the older one may be missing.</summary>
public sealed record GameCenterCredentials(string? displayName, GameCenterSignature teamPlayerSignature, GameCenterSignature? playerSignatureDeprecated);
