using System.Globalization;
using Platform;
using Shared.Protocol;

namespace Game.Net;

/// <summary>Sets the server's clock and announces maintenance, from the headers of each success.</summary>
public sealed class ResponseHeadersHandler : Handler
{
    /// <summary>Ten years, in seconds. Nobody announces more, and a far larger number would end beyond the calendar.</summary>
    const long FarthestMaintenance = 3650L * 24 * 60 * 60;

    [Inject] readonly ServerMaintenanceController maintenance = null!;

    public override Task<Response> OnReceive(Response response)
    {
        if (response.ResponseCode != ResponseStatusCode.Ok)
            return Task.FromResult(response);

        if (response.ResponseHeaders.TryGetValue(ServerHeaders.Time, out var time))
        {
            if (Read(time, 0, DateTime.MaxValue.Ticks) is { } ticks)
                Game.UpdateServerTime(new DateTime(ticks, DateTimeKind.Utc));
            else
                Log.Write(LogType.Error, "could not parse server time ticks");
        }

        if (!response.ResponseHeaders.TryGetValue(ServerHeaders.Maintenance, out var timer))
            maintenance.SetMaintenanceState(false);
        else if (Read(timer, long.MinValue, FarthestMaintenance) is { } seconds)
            maintenance.SetMaintenanceTimer(seconds);
        else
            Log.Write(LogType.Error, "could not parse server maintenance timer");
        return Task.FromResult(response);
    }

    static long? Read(string text, long least, long most) =>
        long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) && value >= least && value <= most ? value : null;
}
