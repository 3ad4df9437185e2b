/*
 * Packs the bundle folders into zip files and writes the manifest that lists them. The constructor
 * reads a plan for each folder and then checks the plans against each other and against the sound
 * libraries, adding mistakes to the problems. Write packs every plan, removes zips left from
 * former bundles, and saves the manifest and the list of bundled sounds. Packing reads the sound
 * files from the output folder, so the sounds must be written before.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using AsyncBundles;
using ContentBuilder.Reading;
using ContentBuilder.Sounds;
using Newtonsoft.Json;
using Shared.Protocol;

namespace ContentBuilder.Bundles;

/// <summary>Packs each folder of content/bundles into a zip file and lists them all in the manifest. The same sources give the same bytes.</summary>
sealed class BundleBuild
{
    public const string Folder = "bundles";

    /// <summary>The sound files that went into bundles, so that the build does not ship them as well.</summary>
    const string BundledSounds = "bundled-sounds.txt";

    /// <summary>
    /// A zip stores a date for each entry; the current time would change the bytes, and with them
    /// the hash, at each build. Zip dates begin in 1980, so an earlier year cannot be used.
    /// </summary>
    static readonly DateTimeOffset fixedDate = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    readonly List<BundlePlan> plans;
    readonly SoundBuild sounds;

    public BundleBuild(string content, SoundBuild sounds, Problems problems)
    {
        this.sounds = sounds;
        var root = Path.Combine(content, Folder);
        // The order of folders is fixed by ordinal names, since the file system promises none and
        // the manifest follows it. Without the folder there are simply no bundles.
        plans = Directory.Exists(root)
            ? [.. Directory.GetDirectories(root).Order(StringComparer.Ordinal).Select(folder => new BundlePlan(folder, problems))]
            : [];
        // A second loop, because a plan may need a bundle whose folder comes later.
        foreach (var plan in plans)
            Check(plan, problems);
    }

    /// <summary>The sounds must have been written to the same folder. Gives how many bundles there are.</summary>
    public int Write(string output)
    {
        Bundle[] bundles = [.. plans.Select(plan => Pack(plan, output))];
        // Any file directly in this folder that belongs to no plan is deleted, so nothing else may
        // be kept there. CreateDirectory also covers a build without bundles, where Pack has
        // written nothing.
        foreach (var file in Directory.GetFiles(Directory.CreateDirectory(Path.Combine(output, Folder)).FullName))
            if (!plans.Exists(plan => FileOf(plan) == Path.GetFileName(file)))
                File.Delete(file);

        var manifest = new AssetsManifest
        {
            NumberOfParallelDownloads = 4,
            RetryCount = 2,
            RetryDelay = 1,
            Timeout = 120,
            Assets = [.. plans.SelectMany(AssetsOf)],
            Bundles = bundles,
            KeyPaths = [new(AssetPathKey.Host, null, AssetPathKeyType.Embed)],
        };
        var text = JsonConvert.SerializeObject(new AssetManifestFile { Manifest = manifest }, Formatting.Indented);
        GameDataWriter.Save(output, $"{AssetManifestFile.Name}.json", Encoding.UTF8.GetBytes(text));
        File.WriteAllLines(Path.Combine(output, BundledSounds), plans.SelectMany(SoundFilesOf));
        return bundles.Length;
    }

    static string FileOf(BundlePlan plan) => $"{plan.Name}.zip";

    /// <summary>
    /// Besides the assets written in its plan, a bundle lists one named "bundle", after its plan
    /// file, and one for each sound library.
    /// </summary>
    static IEnumerable<Asset> AssetsOf(BundlePlan plan) =>
    [
        new Asset(Path.GetFileNameWithoutExtension(BundlePlan.FileName), plan.Name, Bundle.AssetOf(plan.Name)),
        .. plan.Assets.Concat(plan.Libraries.Select(library => SoundBuild.ResourceOf(library.Name))).Select(name => new Asset(name, plan.Name, name)),
    ];

    static byte[] Zip(IEnumerable<(string Name, string Path)> files)
    {
        using var bytes = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must end before the
        // bytes are taken; without that the zip would be unreadable. ToArray still works on the
        // stream, although the archive has closed it.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            // Sorted by name, because the order in which files are found may differ between
            // machines.
            foreach (var (name, path) in files.OrderBy(file => file.Name, StringComparer.Ordinal))
            {
                // Songs are compressed already.
                var entry = archive.CreateEntry(
                    name, name.EndsWith(".qoa", StringComparison.Ordinal) ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                // Must come before Open: an entry being created refuses a new date once it was
                // opened for writing.
                entry.LastWriteTime = fixedDate;
                using var stream = entry.Open();
                stream.Write(File.ReadAllBytes(path));
            }
        }

        return bytes.ToArray();
    }

    void Check(BundlePlan plan, Problems problems)
    {
        // Mistakes are added rather than thrown, so one build shows all of them.
        foreach (var (name, place) in plan.Libraries.Where(wanted => !sounds.Libraries.Exists(library => library.Name == wanted.Name)))
            problems.Add(place, $"there is no library \"{name}\"; {Names.Suggestion(name, sounds.Libraries.Select(library => library.Name))}");

        foreach (var (name, place) in plan.Dependencies)
        {
            if (!plans.Exists(other => other.Name == name))
                problems.Add(place, $"there is no bundle \"{name}\"; {Names.Suggestion(name, plans.Select(other => other.Name))}");
            else if (LeadsTo(name, plan.Name, []))
                problems.Add(place, $"\"{plan.Name}\" needs itself by way of \"{name}\"; move what both use into a third bundle");
        }
    }

    /// <summary>
    /// Follows the dependencies from one bundle until the target turns up. If a needs b and b needs
    /// a, the check of a starts at b and arrives at a. The visited names end the search in circles
    /// that do not contain the target, as when a needs b while b and c need each other. An unknown
    /// bundle leads nowhere and is reported by Check.
    /// </summary>
    bool LeadsTo(string from, string target, HashSet<string> visited) => from == target
        || (visited.Add(from) && plans.Find(plan => plan.Name == from) is { } plan && plan.Dependencies.Exists(next => LeadsTo(next.Name, target, visited)));

    /// <summary>
    /// Used both for packing and for the list of bundled sounds, so the two agree.
    /// </summary>
    IEnumerable<string> SoundFilesOf(BundlePlan plan) => plan.Libraries.SelectMany(library => sounds.FilesOfLibrary(library.Name));

    Bundle Pack(BundlePlan plan, string output)
    {
        // Entry names are relative to the bundle's folder and use "/" on every system. Subfolders
        // are included, and so is bundle.txt itself.
        var texts = Directory.GetFiles(plan.Folder, "*.txt", SearchOption.AllDirectories)
            .Select(path => (Path.GetRelativePath(plan.Folder, path).Replace('\\', '/'), path));
        var bytes = Zip(texts.Concat(SoundFilesOf(plan).Select(file => (file, Path.Combine(output, file)))));
        GameDataWriter.Save(output, $"{Folder}/{FileOf(plan)}", bytes);
        return new Bundle
        {
            Name = plan.Name,
            Hash = Convert.ToHexStringLower(MD5.HashData(bytes)),
            Dependencies = [.. plan.Dependencies.Select(dependency => dependency.Name)],
            Uri = $"{AssetPathKey.Host}{LocalHost.BundlesPath}{FileOf(plan)}",
            FileSize = bytes.Length,
            UnloadType = plan.UnloadType,
            DelayToUnload = plan.DelayToUnload,
        };
    }
}
