using System.Globalization;
using Microsoft.AspNetCore.Http;

namespace Server.Http;

/// <summary>The two documents that a client fetches before it starts; nothing on the disk can be reached by a path from outside.</summary>
sealed class Downloads(Realm realm)
{
    public const string SettingsPath = "/settings";
    public const string BundlePath = "/assets";

    public async Task<int> Send(HttpContext http, string path)
    {
        var file = path == SettingsPath ? realm.SettingsDocument : path == $"{BundlePath}/{realm.BundleHash}" ? realm.Bundle : null;
        if (file is null) return StatusCodes.Status404NotFound;

        http.Response.Headers[Door.TimeHeader] = realm.Now.Ticks.ToString(CultureInfo.InvariantCulture);
        http.Response.ContentType = path == SettingsPath ? "application/json" : "application/octet-stream";
        http.Response.ContentLength = file.Length;
        await http.Response.Body.WriteAsync(file, http.RequestAborted);
        return StatusCodes.Status200OK;
    }
}
