using AsyncBundles;
using ContentBuilder.Bundles;
using ContentBuilder.Reading;
using ContentBuilder.Sounds;
using Newtonsoft.Json;

namespace ContentBuilder.Tests;

public sealed class BundleBuildTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tolvane-bundles-").FullName;
    readonly Problems problems = new();

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Only_a_bundle_whose_source_has_changed_gets_a_new_hash()
    {
        Write("a/bundle.txt", "needs b");
        Write("b/bundle.txt", "unload NeverUnload");
        Write("b/models/cast.txt", "model one");
        var before = Hashes();
        Write("a/bundle.txt", "needs b");
        Write("b/models/cast.txt", "model two");
        Assert.Equal([true, false], before.Zip(Hashes(), string.Equals));
    }

    [Theory]
    [InlineData("unload never", "is no way to unload")]
    [InlineData("delay soon", "is no delay")]
    [InlineData("library Songs", "there is no library")]
    [InlineData("needs c", "there is no bundle")]
    [InlineData("needs b", "needs itself")]
    [InlineData("hold", "not understood")]
    public void A_mistake_is_told_with_its_line(string line, string message)
    {
        Write("a/bundle.txt", $"# A bundle.\n{line}");
        Write("b/bundle.txt", "needs a");
        Read();
        Assert.Contains(problems.Lines, problem => problem.StartsWith("content/bundles/a/bundle.txt:2: ") && problem.Contains(message));
    }

    void Write(string name, string text)
    {
        var path = Path.Combine(folder, "bundles", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    BundleBuild Read() => new(folder, new SoundBuild(folder, problems), problems);

    List<string> Hashes()
    {
        var output = Path.Combine(folder, "output");
        Read().Write(output);
        var file = JsonConvert.DeserializeObject<AssetManifestFile>(File.ReadAllText(Path.Combine(output, $"{AssetManifestFile.Name}.json")))!;
        return [.. file.Manifest!.Bundles.Select(bundle => bundle.Hash)];
    }
}
