using System.Text;
using Kalvo.Engine.Descriptions.Levels;

namespace Kalvo.Engine.Utils.Converters;

/// <summary>
/// All levels of the game in one piece of memory: a tree of names, then the levels, which are read one at a time when they are played.
/// The offsets in the tree count from its end. One reader serves all reading, so only one thread may read at a time.
/// </summary>
public sealed class LevelDescriptionPack
{
    public const string Header = "ldp";
    public const string Extension = ".json";
    public const string ExtensionFilter = "*.json";

    /// <summary>Levels lie four names deep; a deeper tree than this is damage.</summary>
    const int MaxDepth = 64;

    static readonly SortedDictionary<byte, ILevelDescriptionConverter> converters = new()
    {
        [1] = new LevelDescriptionConverterV1(),
        [2] = new LevelDescriptionConverterV2(),
    };

    readonly MemoryStream stream;
    readonly BinaryReader reader;
    readonly PathNode offsets = new() { Nodes = [] };
    readonly ILevelDescriptionConverter converter;
    readonly long startOffset;
    readonly byte[] bytes;

    public LevelDescriptionPack(byte[] bytes)
    {
        if (!ReadVersion(bytes, out var version, out var offset)) throw new ArgumentException("can not parse level descriptions");
        if (!converters.TryGetValue(version, out converter!)) throw new ArgumentException($"can not convert level descriptions with version: {version}");

        this.bytes = bytes;
        stream = new MemoryStream(bytes) { Position = offset };
        reader = new BinaryReader(stream);
        ReadNodes(offsets, null, reader.ReadInt16(), 0);
        startOffset = stream.Position;
    }

    /// <summary>
    /// A new copy of the level at a path like "Chapter1/Mission1/Stage1/7"; none when there is no such path.
    /// A directory gives the pack's first level.
    /// </summary>
    public LevelDescription? Read(string path)
    {
        var node = offsets;
        foreach (var name in path.Split('/'))
            if (node.Nodes is null || !node.Nodes.TryGetValue(name, out node))
                return null;

        var position = startOffset + node.Offset;
        if (position < startOffset || position > stream.Length) throw new InvalidDataException($"Level {path} lies outside the pack");

        stream.Position = position;
        return converter.Read(reader);
    }

    public byte[] ToBytes() => bytes;

    public static bool ReadVersion(byte[]? bytes, out byte version, out int offset)
    {
        offset = Header.Length + 1;
        version = 0;
        if (bytes is null || bytes.Length < offset || !bytes.AsSpan().StartsWith("ldp"u8)) return false;

        version = bytes[Header.Length];
        return true;
    }

    void ReadNodes(PathNode directory, PathNode? parent, int count, int depth)
    {
        if (depth > MaxDepth) throw new InvalidDataException("The tree of levels is too deep");

        for (; count > 0; count--)
        {
            var isLevel = (reader.ReadByte() & 1) != 0;
            var node = new PathNode { Name = reader.ReadString(), Parent = parent };
            directory.Nodes![node.Name] = node;
            if (isLevel)
            {
                node.Offset = reader.ReadInt64();
            }
            else if (reader.ReadInt16() is var children and not 0)
            {
                node.Nodes = [];
                ReadNodes(node, node, children, depth + 1);
            }
        }
    }

    /// <summary>Makes a pack of all levels that lie as JSON files in a directory and below. Their places give them their paths.</summary>
    public static byte[] Pack(string directory)
    {
        var paths = Directory.EnumerateFiles(directory, ExtensionFilter, SearchOption.AllDirectories)
            .Where(file => Path.GetExtension(file) == Extension)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(directory, file), null).Replace(Path.DirectorySeparatorChar, '/'));
        return Pack(paths, path => ReadLevel($"{directory}/{path}{Extension}", path));
    }

    /// <summary>Makes a pack of levels by their paths.</summary>
    public static byte[] Pack(IReadOnlyDictionary<string, LevelDescription> levels) => Pack(levels.Keys, path => levels[path]);

    static byte[] Pack(IEnumerable<string> paths, Func<string, LevelDescription> read)
    {
        var known = paths.ToHashSet();
        var (version, converter) = converters.Last();
        var pack = new MemoryStream();
        var records = new MemoryStream();
        using var writer = new BinaryWriter(pack);
        using var recordWriter = new BinaryWriter(records);

        writer.Write(Encoding.ASCII.GetBytes(Header));
        writer.Write(version);
        WriteNodes(MakeTree(known).Nodes!);
        writer.Write(records.ToArray());
        return pack.ToArray();

        void WriteNodes(Dictionary<string, PathNode> nodes)
        {
            writer.Write(Fit.Short(nodes.Count, "number of entries"));
            foreach (var node in nodes.Values.OrderBy(node => node.Name, StringComparer.Ordinal))
            {
                // A name that is both a level and a directory is the level.
                var isLevel = known.Contains(node.Path);
                writer.Write((byte)(isLevel ? 1 : 0));
                writer.Write(node.Name);
                if (!isLevel)
                {
                    WriteNodes(node.Nodes!);
                    continue;
                }
                writer.Write(records.Length);
                WriteLevel(node.Path);
            }
        }

        void WriteLevel(string path)
        {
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

    static LevelDescription ReadLevel(string file, string path) =>
        Parser.ToLevelDescription(File.ReadAllBytes(file)) ?? throw new InvalidDataException($"the file of {path} is empty");

    static PathNode MakeTree(IEnumerable<string> paths)
    {
        var root = new PathNode { Nodes = [] };
        foreach (var path in paths)
        {
            var node = root;
            foreach (var name in path.Split('/'))
            {
                node.Nodes ??= [];
                if (!node.Nodes.TryGetValue(name, out var next))
                    node.Nodes.Add(name, next = new PathNode { Name = name, Parent = node == root ? null : node });
                node = next;
            }
        }

        return root;
    }

    /// <summary>A level, or a directory of some.</summary>
    public sealed class PathNode
    {
        public string Name = "";

        /// <summary>Where a level's record begins, counted from the end of the tree.</summary>
        public long Offset;
        public PathNode? Parent;
        public Dictionary<string, PathNode>? Nodes;

        public string Path => string.IsNullOrEmpty(Parent?.Name) ? Name : $"{Parent.Path}/{Name}";

        public string GetPath(string root, string extension) => $"{root}/{Path}{extension}";

        public override string ToString() => $"{Name} :: {Path} :: {Offset}";
    }
}
