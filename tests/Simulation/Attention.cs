namespace Simulation;

/// <summary>The kinds of players, each with the number of seconds in a hundred in which he sees what is dangerous.</summary>
public enum Attention
{
    Careless = 0,
    Average = 75,
    Careful = 100,
}
