/*
 * Reads a folder's bundle.txt, line by line, into the settings and lists from which BundleBuild
 * packs the bundle. Mistakes go to the problems instead of ending the build, so a plan exists even
 * for a folder with a missing or faulty file, with defaults for what was not read.
 */
using System.Globalization;
using AsyncBundles;
using ContentBuilder.Reading;

namespace ContentBuilder.Bundles;

/// <summary>What the bundle.txt of a folder in content/bundles says; content/bundles/README.md explains it.</summary>
sealed class BundlePlan
{
    public const string FileName = "bundle.txt";

    public BundlePlan(string folder, Problems problems)
    {
        Folder = folder;
        // The folder's name is the bundle's name: other plans write it after "needs", and the zip
        // is named after it.
        Name = Path.GetFileName(folder);
        var (file, shown) = (Path.Combine(folder, FileName), $"content/bundles/{Name}/{FileName}");
        if (!File.Exists(file))
            problems.Add(new Place(shown, 1), "this file is missing; each folder of content/bundles needs one");
        else
            problems.Try(() => SourceLine.ReadFile(file, shown).ForEach(line => problems.Try(() => Read(line))));
    }

    public string Folder { get; }
    public string Name { get; }
    public UnloadType UnloadType { get; private set; }
    public float DelayToUnload { get; private set; }
    public List<string> Assets { get; } = [];
    /// <summary>
    /// The place is kept because the name can be checked only when all plans are read.
    /// </summary>
    public List<(string Name, Place Place)> Dependencies { get; } = [];
    public List<(string Name, Place Place)> Libraries { get; } = [];

    void Read(SourceLine line)
    {
        line.ExpectNothingBelow();
        switch (line.Words)
        {
            case ["unload", var word]:
                // The names are compared first because Enum.Parse alone would also accept numbers,
                // such as "7".
                UnloadType = Enum.GetNames<UnloadType>().Contains(word)
                    ? Enum.Parse<UnloadType>(word)
                    : throw line.Wrong($"\"{word}\" is no way to unload; write one of {string.Join(", ", Enum.GetNames<UnloadType>())}");
                break;
            case ["delay", var word]:
                // The invariant culture reads "0.5" alike on every machine. A negative number or
                // "NaN" fails the comparison and is refused.
                DelayToUnload = float.TryParse(word, CultureInfo.InvariantCulture, out var seconds) && seconds >= 0
                    ? seconds
                    : throw line.Wrong($"\"{word}\" is no delay; write a number of seconds");
                break;
            case ["needs", var bundle]: Dependencies.Add((bundle, line.Place)); break;
            case ["library", var library]: Libraries.Add((library, line.Place)); break;
            case ["asset", var asset]: Assets.Add(asset); break;
            default: throw line.Wrong("this line is not understood; write unload, delay, needs, library or asset, and one word after it");
        }
    }
}
