namespace Server.Players;

/// <summary>The server refuses a call. Everything that the call had done until then is undone.</summary>
sealed class Refusal(ErrorCode code) : Exception(code.ToString())
{
    public ErrorCode Code { get; } = code;
}

/// <summary>The caller could not prove who it is.</summary>
sealed class Unauthorised : Exception;
