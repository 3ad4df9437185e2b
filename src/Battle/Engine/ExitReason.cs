namespace Kalvo.Engine;

/// <summary>Why a run has ended.</summary>
public enum ExitReason { None = 0, Error = 1, MaxTick = 2, Success = 3, Fail = 4 }
