namespace Game;

/// <summary>How much is spent on graphics; the numbers are those of <see cref="Platform.Screen.Quality"/>.</summary>
public enum QualityLevel { Low = 0, Medium = 1, High = 2 }
