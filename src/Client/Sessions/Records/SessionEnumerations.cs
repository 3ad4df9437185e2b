namespace Game.Sessions;

/// <summary>What the end of a stage means for the session. A mission's end is <see cref="NextChapter"/>.</summary>
public enum StageResult { Undefined = 0, Lost = 1, NextLevel = 2, NextStep = 3, NextChapter = 4 }

/// <summary>Who ended a session before its time.</summary>
public enum GameTerminatingType { Undefined = 0, FromMenu = 1, FromRestore = 2 }

/// <summary>Where a session was started: in the lobby, or in the result window of the last one.</summary>
public enum StartInterfaceType { Menu = 0, InGame = 1 }

/// <summary>How many of the steps to the next level-up lie behind the hero; 0 of 0 when none is to come.</summary>
public readonly record struct SessionLevelUp(int Current, int Total);
