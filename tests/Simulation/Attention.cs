namespace Simulation;

/// <summary>Who holds the joystick: of how many seconds in a hundred he sees what is dangerous.</summary>
public enum Attention
{
    Careless = 0,
    Average = 75,
    Careful = 100,
}
