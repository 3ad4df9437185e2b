using System.Globalization;
using Platform;

namespace Game.Net;

/// <summary>Sets the server's clock and announces maintenance, from the headers of each success.</summary>
public sealed class ResponseHeadersHandler : Handler
{
    [Inject] readonly ServerMaintenanceController maintenance = null!;

    public override Task<Response> OnReceive(Response response)
    {
        if (response.ResponseCode != ResponseStatusCode.Ok) return Task.FromResult(response);

        if (response.ResponseHeaders.TryGetValue("X-Server-Ticks-Utc", out var time))
        {
            if (Read(time, 0, DateTime.MaxValue.Ticks) is { } ticks) Game.UpdateServerTime(new DateTime(ticks, DateTimeKind.Utc));
            else Log.Write(LogType.Error, "could not parse server time ticks");
        }

        // Nobody announces a maintenance years ahead; a larger number would end beyond the calendar.
        var farthest = (long)TimeSpan.FromDays(3650).TotalSeconds;
        if (!response.ResponseHeaders.TryGetValue("X-Server-Maintenance-Timer", out var timer)) maintenance.SetMaintenanceState(false);
        else if (Read(timer, long.MinValue, farthest) is { } seconds) maintenance.SetMaintenanceTimer(seconds);
        else Log.Write(LogType.Error, "could not parse server maintenance timer");
        return Task.FromResult(response);
    }

    static long? Read(string text, long least, long most) =>
        long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) && value >= least && value <= most ? value : null;
}
