using System.Security.Cryptography;
using System.Text;

namespace Platform;

/// <summary>Folders that keep downloaded bundles, each by its address and version. A folder is ready one frame after it was added.</summary>
public static class BundleCache
{
    static readonly List<(string Folder, int SinceFrame)> folders = [];

    /// <summary>Uses a folder, with the bundles that lie in it already. Makes it if it is missing.</summary>
    public static void Add(string folder)
    {
        if (folders.Exists(f => f.Folder == folder))
            return;

        Directory.CreateDirectory(folder);
        folders.Add((folder, Clock.Frame));
    }

    public static bool Contains(string folder) => folders.Exists(f => f.Folder == folder);

    /// <summary>Downloads go into this folder from now on, and it is searched before all others.</summary>
    public static void PutFirst(string folder)
    {
        var at = folders.FindIndex(f => f.Folder == folder);
        if (at < 0)
            throw new ArgumentException($"{folder} is no cache folder yet.");

        var found = folders[at];
        folders.RemoveAt(at);
        folders.Insert(0, found);
    }

    public static bool IsReady(string folder) => folders.Exists(f => f.Folder == folder && f.SinceFrame < Clock.Frame);

    public static bool Has(string address, UInt128 version) => Find(address, version) != null;

    /// <summary>For a file that has proved to be damaged.</summary>
    public static void Remove(string address, UInt128 version)
    {
        if (Find(address, version) is { } file)
            Guard.Run(() => FileRetry.Run(() => File.Delete(file)));
    }

    internal static string? Find(string address, UInt128 version) =>
        folders.Select(f => Path.Combine(f.Folder, NameOf(address, version))).FirstOrDefault(File.Exists);

    /// <summary>Where a download is to be stored.</summary>
    internal static string PlaceFor(string address, UInt128 version)
    {
        if (folders.Count == 0)
            Add(Path.Combine(Folders.Persistent, "bundles"));
        return Path.Combine(folders[0].Folder, NameOf(address, version));
    }

    internal static void Reset() => folders.Clear();

    /// <summary>The server on this machine may have another port each time.</summary>
    static string NameOf(string address, UInt128 version)
    {
        var place = Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IsLoopback ? uri.AbsolutePath : address;
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{place}\n{version:x32}"))) + ".zip";
    }
}
