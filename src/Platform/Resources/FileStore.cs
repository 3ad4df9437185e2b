using System.IO.Compression;
using System.IO.Hashing;

namespace Platform;

/// <summary>Files by their names without extension, below a folder or in a zip file. Letter case counts on every system.</summary>
sealed class FileStore : IDisposable
{
    const int MaxExpectedSize = 16 << 20;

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

    public FileStore(Stream zip)
    {
        try
        {
            archive = new ZipArchive(zip, ZipArchiveMode.Read);
            foreach (var entry in archive.Entries)
                Add(entry.FullName);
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

            // The length in a damaged file may be anything; what is stored unpacked, like music, fills this much exactly.
            using var into = new MemoryStream((int)Math.Clamp(entry.CompressedLength, 0, MaxExpectedSize));
            stream.CopyTo(into);
            var data = into.Length == into.Capacity ? into.GetBuffer() : into.ToArray();

            // Damaged data may still unpack, into something else, and .NET does not compare the checksum.
            return Crc32.HashToUInt32(data) == entry.Crc32 ? data : throw new InvalidDataException($"{file} is damaged.");
        }
    }

    public void Dispose()
    {
        lock (gate)
            archive?.Dispose();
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
