using Server.OrvellId;
using Shared.Protocol;

namespace Server.Http;

/// <summary>The documents and bundles that a client fetches before it starts; nothing on the disk can be reached by a path from outside.</summary>
static class Downloads
{
    public const string SettingsPath = "/settings";
    public const string BundlePath = "/assets";

    public static Answer? Find(GameFiles files, string path)
    {
        if (path == SettingsPath)
            return new Answer(200, files.SettingsDocument);
        if (path == $"{BundlePath}/{files.BundleHash}")
            return new Answer(200, files.Bundle, "application/octet-stream");

        var bundle = files.AssetBundles.FirstOrDefault(file => path == LocalHost.BundlesPath + Path.GetFileName(file));
        return bundle == null ? Pages.Find(path) ?? Applications.FindIcon(path) : new Answer(200, File.ReadAllBytes(bundle), "application/zip");
    }
}
