namespace Game.Core;

// Game time is a count of milliseconds since the start of the year 2000. Stored player state keeps moments in this form.

public static class DateTimeEx
{
    internal static readonly DateTime Epoch = new(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public static long ToGameTime(this DateTime moment) => (moment - Epoch).ToGameTime();
}

public static class LongEx
{
    public static DateTime ToGameDateTime(this long gameTime) => DateTimeEx.Epoch.AddTicks(checked(gameTime * TimeSpan.TicksPerMillisecond));
}
