namespace Platform.Models;

/// <summary>
/// Reads figures from their text form, which content/models/README.md explains, and builds each when it is first asked
/// for. Mistakes are answered with file and line.
/// </summary>
public sealed class ModelBook
{
    const string InterfaceMaterials = "interface/materials.txt";

    static readonly Lazy<ModelBook> standard = new(LoadStandard);

    sealed record Block(ScriptLine Heading, List<ScriptLine> Lines);

    readonly Dictionary<string, Block> blocks = [];
    readonly Dictionary<string, Model> models = [];

    /// <summary>The blocks that are being read, each for the one before it.</summary>
    readonly Stack<Block> reading = [];

    /// <summary>The figures that come with the program.</summary>
    public static ModelBook Standard => standard.Value;

    public Palette Palette { get; } = new();

    /// <summary>The names of all figures.</summary>
    public IEnumerable<string> Names => blocks.Keys;

    public bool Has(string name) => blocks.ContainsKey(name);

    /// <summary>The figure of that name, or null.</summary>
    public Model? Find(string name)
    {
        if (models.TryGetValue(name, out var known))
            return known;
        return blocks.TryGetValue(name, out var block) ? models[name] = Draft(block.Heading, name, []).Done(name) : null;
    }

    /// <summary>The names of a figure's clips. The figure is only read for them, and not built.</summary>
    public IEnumerable<string> ClipsOf(string name) => Draft(blocks[name].Heading, name, []).Clips.Select(clip => clip.Name);

    /// <summary>Takes over the materials and figures of a text; those of the same name are replaced.</summary>
    public void Read(string file, string text)
    {
        Block? block = null;
        foreach (var line in ScriptLine.Split(file, text))
        {
            if (line.IsIndented)
                (block ?? throw line.Error("this line belongs to no model")).Lines.Add(line);
            else if (line.Take("model"))
            {
                var name = line.Word("the model's name");
                if (Has(name))
                    models.Clear();
                blocks[name] = block = new Block(line, []);
                line.End([.. line.Options.Keys]);
            }
            else if (line.Take("material"))
            {
                if (line.Peek is { } material && Palette.Has(material))
                    models.Clear();
                Palette.Read(line);
                block = null;
            }
            else
                throw line.Error($"'{line.Peek}' begins neither a material nor a model");
        }
    }

    /// <summary>Reads the model that a line names, with some materials in the place of others.</summary>
    internal ModelDraft Draft(ScriptLine asking, string name, Dictionary<string, string> swaps)
    {
        var draft = new ModelDraft();
        ReadInto(draft, asking, name, swaps);
        return draft;
    }

    /// <summary>The materials that a line's options replace. If <paramref name="outer"/> replaces the new one too, its replacement is taken.</summary>
    internal Dictionary<string, string> Swaps(ScriptLine line, Dictionary<string, string> outer, params string[] otherOptions)
    {
        var swaps = new Dictionary<string, string>(outer);
        foreach (var (old, other) in line.Options.ExceptBy(otherOptions, option => option.Key))
        {
            if (!Palette.Has(old) || !Palette.Has(other))
                throw line.Error($"there is no material '{(Palette.Has(old) ? other : old)}'");
            swaps[old] = outer.GetValueOrDefault(other, other);
        }
        return swaps;
    }

    void ReadInto(ModelDraft draft, ScriptLine asking, string name, Dictionary<string, string> swaps)
    {
        if (!blocks.TryGetValue(name, out var block))
            throw asking.Error($"there is no model '{name}'");
        if (reading.Contains(block))
            throw asking.Error($"'{name}' is made of itself");

        reading.Push(block);
        try
        {
            var heading = block.Heading;
            var inBase = Swaps(heading, swaps, "from", "size");
            if (heading.Options.TryGetValue("from", out var basis))
                ReadInto(draft, heading, basis, inBase);
            draft.Size *= heading.Option("size", 1);
            var reader = new ModelReader(this, draft, swaps);
            foreach (var line in block.Lines)
                reader.Read(line.Anew());
        }
        finally
        {
            reading.Pop();
        }
    }

    static ModelBook LoadStandard()
    {
        var book = new ModelBook();
        foreach (var (file, text) in ContentTexts.In("interface").Where(one => one.File == InterfaceMaterials).Concat(ContentTexts.In("models")))
            book.Read(file, text);
        return book;
    }
}
