namespace Platform.Models;

/// <summary>
/// Reads figures from their text form, which content/models/materials.txt explains, and builds each when it is first asked
/// for. Mistakes are answered with file and line.
/// </summary>
public sealed class ModelBook
{
    /// <summary>The length that the edges of a mesh have about, in cells: in a battle, where a figure is 50 pixels high, and in the menus.</summary>
    const float Grain = 0.115f, FineGrain = 0.04f;

    const string ResourceFolder = "models/", InterfaceMaterials = "interface/materials.txt";

    static readonly Lazy<ModelBook> standard = new(LoadStandard);

    sealed record Block(ScriptLine Heading, List<string> Lines, List<int> Numbers);

    readonly Dictionary<string, Block> blocks = [];
    readonly Dictionary<(string Name, bool IsFine), Model> models = [];

    public Palette Palette { get; } = new();

    /// <summary>The names of all figures.</summary>
    public IEnumerable<string> Names => blocks.Keys;

    /// <summary>The figures that come with the program.</summary>
    public static ModelBook Standard => standard.Value;

    static ModelBook LoadStandard()
    {
        var book = new ModelBook();
        var assembly = typeof(ModelBook).Assembly;
        foreach (var file in assembly.GetManifestResourceNames()
            .Where(name => name == InterfaceMaterials || name.StartsWith(ResourceFolder, StringComparison.Ordinal)).Order(StringComparer.Ordinal))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            book.Read(file, reader.ReadToEnd());
        }
        return book;
    }

    /// <summary>Takes over the materials and figures of a text; figures of the same name are replaced.</summary>
    public void Read(string file, string text)
    {
        Block? block = null;
        var number = 0;
        foreach (var content in text.ReplaceLineEndings("\n").Split('\n'))
        {
            number++;
            if (content.AsSpan().Trim() is not { Length: > 0 } trimmed || trimmed[0] == '#')
                continue;
            if (content[0] == ' ')
            {
                if (block == null)
                    throw new ScriptLine(file, number, content).Error("this line belongs to no model");
                block.Lines.Add(content);
                block.Numbers.Add(number);
                continue;
            }
            var line = new ScriptLine(file, number, content);
            if (line.Take("material"))
            {
                Palette.Read(line);
                block = null;
            }
            else if (line.Take("model"))
            {
                var name = line.Word("the model's name");
                blocks[name] = block = new Block(line, [], []);
                models.Clear();
            }
            else
                throw line.Error($"'{line.Peek}' begins neither a material nor a model");
        }
    }

    public bool Has(string name) => blocks.ContainsKey(name);

    /// <summary>The figure of that name, or null. A fine one is for where it shows large.</summary>
    public Model? Find(string name, bool isFine = false)
    {
        if (models.TryGetValue((name, isFine), out var known))
            return known;
        if (!blocks.TryGetValue(name, out var block))
            return null;
        var reader = new ModelReader(Palette, ReadOther);
        ReadBlock(block, reader, [], 0);
        return models[(name, isFine)] = reader.Done(name, isFine ? FineGrain : Grain);
    }

    ModelReader ReadOther(ScriptLine line, string name, Dictionary<string, string> swaps)
    {
        if (!blocks.TryGetValue(name, out var block))
            throw line.Error($"there is no model '{name}'");
        var reader = new ModelReader(Palette, ReadOther);
        ReadBlock(block, reader, swaps, 0);
        return reader;
    }

    /// <summary>Reads the base of a figure before its own lines.</summary>
    void ReadBlock(Block block, ModelReader reader, Dictionary<string, string> swaps, int depth)
    {
        var heading = block.Heading;
        var baseName = heading.Option("from", "");
        var inner = new Dictionary<string, string>();
        foreach (var (name, other) in heading.Options)
            if (name is not ("from" or "size"))
                inner[name] = swaps.GetValueOrDefault(other, other);
        foreach (var (name, other) in swaps)
            inner.TryAdd(name, other);
        if (baseName != "")
        {
            if (depth > 8 || !blocks.TryGetValue(baseName, out var basis))
                throw heading.Error(depth > 8 ? $"'{baseName}' is based on itself" : $"there is no model '{baseName}'");
            ReadBlock(basis, reader, inner, depth + 1);
        }
        reader.Size *= heading.Option("size", 1);
        reader.Swaps = swaps;
        reader.Begin();
        for (var i = 0; i < block.Lines.Count; i++)
            reader.Read(new ScriptLine(heading.File, block.Numbers[i], block.Lines[i]));
    }
}
