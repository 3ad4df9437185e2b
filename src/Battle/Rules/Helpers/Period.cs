namespace Kalvo.Engine.Game.Helpers;

/// <summary>The rhythm of what strikes again and again: burns, lines, traps.</summary>
static class Period
{
    /// <summary>Counts one tick. True when none was left; the count then begins anew. With a pause of n that is one run in n + 1.</summary>
    public static bool IsOver(ref int ticksLeft, int pause)
    {
        var isOver = ticksLeft <= 0;
        ticksLeft = isOver ? pause : ticksLeft - 1;
        return isOver;
    }
}
