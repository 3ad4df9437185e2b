namespace Server;

/// <summary>Why a server could not start, in words for the player.</summary>
public sealed class ServerException(string message, Exception? inner = null) : Exception(message, inner);
