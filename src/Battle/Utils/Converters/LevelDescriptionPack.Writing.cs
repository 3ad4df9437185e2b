/*
 * Builds the bytes of a level pack: header, version, tree of names, then the level records. Both
 * public Pack methods reduce their source to paths and a function that reads one level, and hand
 * these to the private one. That one walks the tree once, writing names to one stream and records
 * to another, and joins the two at the end.
 */
using System.Text;
using Kalvo.Engine.Descriptions.Levels;

namespace Kalvo.Engine.Utils.Converters;

public sealed partial class LevelDescriptionPack
{
    /// <summary>Makes a pack of all levels that lie as JSON files in a directory and below. Their places give them their paths.</summary>
    public static byte[] Pack(string directory)
    {
        // The exact comparison leaves out a file like 7.JSON, which the filter may let through on
        // some systems. Chapter1/7.json below the directory becomes the path Chapter1/7.
        var paths = Directory.EnumerateFiles(directory, ExtensionFilter, SearchOption.AllDirectories)
            .Where(file => Path.GetExtension(file) == Extension)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(directory, file), null).Replace(Path.DirectorySeparatorChar, '/'));
        return Pack(paths, path => ReadLevel(Path.Combine(directory, path + Extension)));
    }

    /// <summary>Makes a pack of levels by their paths.</summary>
    public static byte[] Pack(IReadOnlyDictionary<string, LevelDescription> levels) => Pack(levels.Keys, path => levels[path]);

    static byte[] Pack(IEnumerable<string> paths, Func<string, LevelDescription> read)
    {
        var known = paths.ToHashSet();
        // The dictionary is sorted by version, so the last entry is the newest format.
        var (version, converter) = converters.Last();
        var pack = new MemoryStream();
        // Kept apart because the tree comes first in the pack, yet its offsets are known only as
        // the records are written.
        var records = new MemoryStream();
        using var writer = new BinaryWriter(pack);
        using var recordWriter = new BinaryWriter(records);

        // Written as bare bytes: writing a string would put a length in front, and ReadVersion
        // expects the header at the very start.
        writer.Write(Encoding.ASCII.GetBytes(Header));
        writer.Write(version);
        WriteNodes(MakeTree(known).Nodes!);
        writer.Write(records.ToArray());
        return pack.ToArray();

        void WriteNodes(Dictionary<string, PathNode> nodes)
        {
            writer.Write(Fit.Short(nodes.Count, "number of entries"));
            // Ordinal order makes the bytes independent of the order in which the paths arrive.
            foreach (var node in nodes.Values.OrderBy(node => node.Name, StringComparer.Ordinal))
            {
                // A name that is both a level and a directory is the level.
                var isLevel = known.Contains(node.Path);
                writer.Write((byte)(isLevel ? 1 : 0));
                writer.Write(node.Name);
                if (!isLevel)
                {
                    // A node that is no level was made on the way to a deeper one, so it has
                    // Nodes, provided that paths contain no empty names.
                    WriteNodes(node.Nodes!);
                    continue;
                }

                // Must precede WriteLevel: the length so far is where the next record begins, 0
                // for the first level.
                writer.Write(records.Length);
                WriteLevel(node.Path);
            }
        }

        void WriteLevel(string path)
        {
            // Covers reading as well as converting, so a fault in the JSON is also reported with
            // the path of its level.
            try
            {
                converter.Write(read(path), recordWriter);
            }
            catch (Exception error) when (error is InvalidDataException or Newtonsoft.Json.JsonException)
            {
                throw new InvalidDataException($"Level {path}: {error.Message}", error);
            }
        }
    }

    static LevelDescription ReadLevel(string file) =>
        Parser.ToLevelDescription(File.ReadAllBytes(file)) ?? throw new InvalidDataException("its file is empty");

    static PathNode MakeTree(IEnumerable<string> paths)
    {
        var root = new PathNode { Nodes = [] };
        foreach (var path in paths)
        {
            var node = root;
            foreach (var name in path.Split('/'))
            {
                node.Nodes ??= [];
                // Paths with the same beginning share nodes. Nodes at the top get no parent, so
                // that Path starts with their own name and matches the given path.
                if (!node.Nodes.TryGetValue(name, out var next))
                    node.Nodes.Add(name, next = new PathNode { Name = name, Parent = node == root ? null : node });
                node = next;
            }
        }

        return root;
    }
}
