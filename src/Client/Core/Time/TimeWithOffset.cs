using Platform;

namespace Game.Core;

/// <summary>The server's clock: the device's, shifted by what the last answer of the server told.</summary>
public sealed class TimeWithOffset
{
    /// <summary>Server time minus device time, in ticks.</summary>
    public long Offset { get; set; }

    public DateTime Now => Eval(Clock.Utc);

    public void SetSourceTime(DateTime serverTime) => Offset = serverTime.Ticks - Clock.Utc.Ticks;

    /// <summary>The server's time at a moment of the device's clock.</summary>
    public DateTime Eval(DateTime dt) => new(dt.Ticks + Offset, DateTimeKind.Utc);

    /// <summary>The reverse of <see cref="Eval"/>; no time stays no time.</summary>
    public DateTime FromServerTime(DateTime dt) => dt.Ticks == 0 ? default : new(dt.Ticks - Offset, DateTimeKind.Utc);
}
