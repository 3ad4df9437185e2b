namespace Game.Net;

/// <summary>How the last call to the server went.</summary>
public enum NetworkState { Ok = 0, ServerNotReachable = 1, NetworkNotReachable = 2 }
