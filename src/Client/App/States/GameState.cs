namespace Game.Controllers.States;

/// <summary>What the application is doing.</summary>
public sealed class GameState : State
{
    public static readonly GameState Undefined = new(-1, nameof(Undefined), null);
    public static readonly GameState Game = new(0, nameof(Game), null);
    public static readonly GameState Menu = new(1, nameof(Menu), Game);
    public static readonly GameState PlayBase = new(2, nameof(PlayBase), Game);
    public static readonly GameState Play = new(3, nameof(Play), PlayBase);
    public static readonly GameState PlayMenuHud = new(4, nameof(PlayMenuHud), PlayBase);
    public static readonly GameState PlayWorldHud = new(5, nameof(PlayWorldHud), PlayBase);
    public static readonly GameState PlayEmpty = new(6, nameof(PlayEmpty), PlayBase);
    public static readonly GameState Tutorial = new(7, nameof(Tutorial), Game);
    public static readonly GameState PlaySnapshot = new(8, nameof(PlaySnapshot), Game);
    public static readonly GameState Comics = new(9, nameof(Comics), Game);

    GameState(int value, string name, State? parent) : base(value, name, parent) { }
}
