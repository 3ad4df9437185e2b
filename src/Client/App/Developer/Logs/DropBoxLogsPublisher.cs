using System.Text;
using Newtonsoft.Json;
using Platform;
using Shared.Protocol;

namespace Game;

/// <summary>Uploads a log as a file. Nobody waits for the answer.</summary>
public static class DropBoxLogsPublisher
{
    const int TimeoutSeconds = 60;

    public static void Send(string log, string userId)
    {
        Log.Write(LogType.Log, $"DropBoxLogsPublisher.Send for {userId}");
        if (SettingsHelper.LogUploadToken == "")
        {
            Log.Write(LogType.Warning, $"The log is not sent: the settings have no {nameof(SettingsHelper.LogUploadToken)}.");
            return;
        }

        var name = FormattableString.Invariant($"LOG_{userId}_{Device.Name}_{Device.GraphicsVendor}_{Clock.Utc.ToLocalTime():dd-MM-yy_HH-mm-ss}_.txt");

        // Only the end of a log that is too long is sent: it tells most.
        var end = Encoding.UTF8.GetBytes(log).TakeLast(LocalHost.MaxUploadBytes);
        var call = new WebCall("POST", SettingsHelper.LogUploadUrl) { Timeout = TimeoutSeconds, Body = [.. end] };
        call.Header("Authorization", $"Bearer {SettingsHelper.LogUploadToken}");
        call.Header("Dropbox-API-Arg", Arguments(name));
        call.Header("Content-Type", "application/octet-stream");
        call.Send();
    }

    /// <summary>The file's name contains names of the device. They must neither leave the folder nor break the header.</summary>
    public static string Arguments(string fileName)
    {
        var path = "/" + string.Concat(fileName.Select(letter => char.IsLetterOrDigit(letter) || letter is '-' or '.' or ' ' ? letter : '_'));
        return $$"""{"path": {{JsonConvert.ToString(path, '"', StringEscapeHandling.EscapeNonAscii)}},"mode": "add","autorename": true,"mute": false}""";
    }
}
