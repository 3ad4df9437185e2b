using System.IO.Compression;
using System.IO.Hashing;

namespace Platform;

/// <summary>Files by their names without extension, below a folder or in a zip file. Letter case counts on every system.</summary>
sealed class FileStore : IDisposable
{
    readonly Dictionary<string, List<string>> byName = [];
    readonly string folder = "";
    readonly ZipArchive? archive;
    readonly Lock gate = new();

    public FileStore(string folder)
    {
        this.folder = folder;
        if (!Directory.Exists(folder))
            return;

        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            Add(Path.GetRelativePath(folder, file).Replace('\\', '/'));
    }

    /// <summary>Reads the zip file once from end to end: what is damaged is known at once, while it can still be fetched again.</summary>
    public FileStore(Stream zip)
    {
        try
        {
            archive = new ZipArchive(zip, ZipArchiveMode.Read);
            foreach (var entry in archive.Entries)
            {
                Check(entry);
                Add(entry.FullName);
            }
        }
        catch
        {
            // Windows would neither delete nor replace a damaged file that is still open.
            zip.Dispose();
            throw;
        }
    }

    public bool IsFolder => archive == null;

    /// <summary>The files of a zip file, with their endings.</summary>
    public IEnumerable<string> Entries => archive?.Entries.Select(entry => entry.FullName) ?? [];

    /// <summary>The file of that name with one of the endings, the first ending first; null when there is none.</summary>
    public string? Find(string name, params ReadOnlySpan<string> endings)
    {
        if (!byName.TryGetValue(name, out var files))
            return null;

        foreach (var ending in endings)
            if (files.Find(file => file.Length == name.Length + ending.Length && file.EndsWith(ending, StringComparison.Ordinal)) is { } found)
                return found;

        return null;
    }

    /// <summary>Any file of that name.</summary>
    public string? FindAny(string name) => byName.GetValueOrDefault(name)?[0];

    public byte[] Read(string file)
    {
        if (archive == null)
            return File.ReadAllBytes(Path.Combine(folder, file));

        lock (gate)
        {
            var entry = archive.GetEntry(file)!;
            using var stream = entry.Open();

            var data = new byte[entry.Length];
            stream.ReadExactly(data);
            return data;
        }
    }

    public void Dispose()
    {
        lock (gate)
            archive?.Dispose();
    }

    /// <summary>Damaged data may still unpack, into something else, and .NET does not compare the checksum.</summary>
    static void Check(ZipArchiveEntry entry)
    {
        using var stream = entry.Open();
        var buffer = new byte[1 << 16];
        var sum = new Crc32();
        var length = 0L;
        while (stream.Read(buffer) is > 0 and var read)
        {
            sum.Append(buffer.AsSpan(0, read));
            length += read;
        }
        if (sum.GetCurrentHashAsUInt32() != entry.Crc32 || length != entry.Length)
            throw new InvalidDataException($"{entry.FullName} is damaged.");
    }

    void Add(string file)
    {
        var name = file;
        var lastFolder = file.LastIndexOf('/');
        while (name.LastIndexOf('.') is var dot && dot > lastFolder + 1)
        {
            name = name[..dot];
            if (!byName.TryGetValue(name, out var files))
                byName[name] = files = [];
            files.Add(file);
        }
    }
}
