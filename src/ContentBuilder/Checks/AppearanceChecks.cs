using ContentBuilder.Reading;
using Platform;
using Platform.Effects;
using Platform.Models;
using Platform.Rooms;

namespace ContentBuilder.Checks;

/// <summary>
/// Sprites, figures, effects and chapters can be built as they are written. The game builds each when it first shows it, and a mistake would wait
/// until then. Each kind uses those before it, so the first one with a mistake ends the reading.
/// </summary>
sealed class AppearanceChecks(string folder, Problems problems)
{
    const string Sprites = "interface", Figures = "models", Effects = "effects", Chapters = "chapters", Materials = "content/interface/materials.txt";

    public void Run()
    {
        foreach (var read in new Action[] { ReadSprites, ReadFigures, ReadEffects, ReadChapters }.TakeWhile(_ => !problems.Any))
            read();
    }

    void ReadSprites()
    {
        var book = new SpriteBook();
        ReadFiles(Sprites, FilesOf(Sprites), book.Read);
        Build(Sprites, book.Names, name => book.Find(name));
    }

    void ReadFigures()
    {
        var book = new ModelBook();
        ReadFiles(Figures, FilesOf(Sprites).Where(file => file.Name == Materials).Concat(FilesOf(Figures)), book.Read);
        Build(Figures, book.Names, name => book.Find(name));
    }

    void ReadEffects() => ReadFiles(Effects, FilesOf(Effects), new EffectBook().Read);

    void ReadChapters()
    {
        var all = new Dictionary<string, RoomStyle>();
        ReadFiles(Chapters, FilesOf(Chapters), (file, text) => RoomStyle.Read(file, text, all));
    }

    /// <summary>Bundles have the same folders as the content itself.</summary>
    IEnumerable<(string Path, string Name)> FilesOf(string kind) => SourceFiles.In(folder, kind)
        .Concat(SourceFiles.In(folder, Bundles.BundleBuild.Folder).Where(file => Path.GetFileName(Path.GetDirectoryName(file.Path)) == kind));

    void ReadFiles(string kind, IEnumerable<(string Path, string Name)> files, Action<string, string> read)
    {
        foreach (var (path, name) in files)
            Try(kind, () => read(name, File.ReadAllText(path)));
    }

    void Build(string kind, IEnumerable<string> names, Action<string> build)
    {
        if (problems.Any)
            return;

        foreach (var name in names.ToList())
            Try(kind, () => build(name));
    }

    void Try(string kind, Action step)
    {
        try
        {
            step();
        }
        catch (ContentFault mistake)
        {
            problems.Add(new Place(mistake.File, mistake.Line), $"{mistake.Fault}; {Guide(kind)} explains the form");
        }
    }

    static string Guide(string kind) => kind == Sprites ? "content/interface/icons.txt" : $"content/{kind}/README.md";
}
