using Kalvo.Engine.Descriptions.Levels;

namespace Kalvo.Engine.Utils.Converters;

/// <summary>
/// All levels of the game in one piece of memory: a tree of names, then the levels, which are read one at a time when they are played.
/// The offsets in the tree count from its end. One reader serves all reading, so only one thread may read at a time.
/// </summary>
public sealed partial class LevelDescriptionPack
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
        if (!ReadVersion(bytes, out var version, out var offset))
            throw new ArgumentException("can not parse level descriptions");
        if (!converters.TryGetValue(version, out converter!))
            throw new ArgumentException($"can not convert level descriptions with version: {version}");

        this.bytes = bytes;
        stream = new MemoryStream(bytes) { Position = offset };
        reader = new BinaryReader(stream);
        try
        {
            ReadNodes(offsets, null, reader.ReadInt16(), 0);
        }
        catch (Exception error) when (IsDamage(error))
        {
            throw new InvalidDataException($"The tree of levels is damaged: {error.Message}", error);
        }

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
        if (position < startOffset || position > stream.Length)
            throw new InvalidDataException($"Level {path} lies outside the pack");

        stream.Position = position;
        try
        {
            return converter.Read(reader);
        }
        catch (Exception error) when (IsDamage(error))
        {
            throw new InvalidDataException($"Level {path} is damaged: {error.Message}", error);
        }
    }

    public byte[] ToBytes() => bytes;

    public static bool ReadVersion(byte[]? bytes, out byte version, out int offset)
    {
        offset = Header.Length + 1;
        version = 0;
        if (bytes is null || bytes.Length < offset || !bytes.AsSpan().StartsWith("ldp"u8))
            return false;

        version = bytes[Header.Length];
        return true;
    }

    /// <summary>Bytes that end too soon, a text with an impossible length, or a value that cannot be.</summary>
    static bool IsDamage(Exception error) => error is IOException or FormatException or InvalidDataException;

    void ReadNodes(PathNode directory, PathNode? parent, int count, int depth)
    {
        if (depth > MaxDepth)
            throw new InvalidDataException("it is too deep");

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
