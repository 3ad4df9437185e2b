namespace Server.Http;

/// <summary>The two documents that a client fetches before it starts; nothing on the disk can be reached by a path from outside.</summary>
static class Downloads
{
    public const string SettingsPath = "/settings";
    public const string BundlePath = "/assets";

    public static Answer? Find(GameFiles files, string path)
    {
        if (path == SettingsPath) return new Answer(200, files.SettingsDocument);

        return path == $"{BundlePath}/{files.BundleHash}" ? new Answer(200, files.Bundle, "application/octet-stream") : null;
    }
}
