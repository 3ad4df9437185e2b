namespace Kalvo.Engine.Game.Helpers;

/// <summary>The rhythm of what strikes again and again: burns, lines, traps.</summary>
static class Period
{
    /// <summary>Counts one tick. True when none was left, and the count begins anew: with a pause of n, on every run n + 1.</summary>
    public static bool IsOver(ref int ticksLeft, int pause)
    {
        var isOver = ticksLeft <= 0;
        ticksLeft = isOver ? pause : ticksLeft - 1;
        return isOver;
    }
}
