using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using Game.UI;
using Game.UI.Base.Other;
using Game.UI.Views;
using SkiaSharp;

namespace Visual;

/// <summary>
/// Saves a picture of every view, page and tab of the game with real data, named after its class, and sheets of them all. Several processes
/// play the journeys of the tests for it. Views.txt lists for each view the journey and the picture that show it. "--search" plays all journeys and
/// adds the views that the list lacks or whose journey is gone, each with its fullest picture.
/// </summary>
static class ViewPictures
{
    const string Search = "--search";

    public static bool Save(string folder, string[] arguments)
    {
        var watch = Stopwatch.StartNew();
        if (arguments.Contains(Search))
        {
            arguments = [.. arguments.Where(argument => argument != Search)];
            var journeys = JourneyPictures.FindAll().ConvertAll(JourneyPictures.NameOf);
            var known = ReadList().Where(line => journeys.Contains(line[1])).ToList();
            var found = FindPictures(journeys, [.. FindViews().Except(known.Select(line => line[0]))], arguments);
            File.WriteAllLines(ListPath(), known.Concat(found).Select(line => string.Join('\t', line)));
        }

        var (_, _, parts) = JourneyPictures.Read(arguments);
        var all = FindViews().Union(ReadList().Select(line => line[0])).ToList();
        var views = all.FindAll(view => parts is [] || parts.Exists(part => view.Contains(part, StringComparison.OrdinalIgnoreCase)));
        if (views is [])
            Console.Error.WriteLine($"No view has such a name. There are: {string.Join(", ", all)}");

        var shown = ReadList().Where(line => views.Contains(line[0])).ToList();
        var work = Path.Combine(folder, "work");
        Play(shown.GroupBy(line => line[1], line => line[2]).Select(journey => string.Join('\t', [journey.Key, .. journey.Distinct()])), work, arguments);
        var saved = shown.FindAll(line => File.Exists(PathOf(work, line[1], line[2])));
        foreach (var line in saved)
            File.Copy(PathOf(work, line[1], line[2]), PathOf(folder, line[0]), overwrite: true);
        if (Directory.Exists(work))
            Directory.Delete(work, recursive: true);
        SaveSheets(folder, [.. ReadList().Select(line => PathOf(folder, line[0])).Where(File.Exists)]);
        var missing = string.Join(", ", views.Except(saved.Select(line => line[0])));
        Console.WriteLine($"{saved.Count} pictures in {watch.Elapsed.TotalSeconds:f0} s. Without one: {missing}");
        return saved is not [];
    }

    public static string PathOf(string folder, params string[] name) => Path.Combine(folder, $"{string.Join('-', name)}.png");

    static string ListPath([CallerFilePath] string file = "") => Path.Combine(Path.GetDirectoryName(file)!, "Views.txt");

    /// <summary>A view or another screen, the journey that shows it, and the name of the picture there.</summary>
    static List<string[]> ReadList() => [.. File.ReadAllLines(ListPath()).Select(line => line.Split('\t'))];

    static IEnumerable<string[]> FindPictures(List<string> journeys, List<string> views, string[] arguments) =>
        from line in Play(journeys, "", arguments)
        let parts = line.Split('\t')
        where views.Contains(parts[0])
        orderby parts[2], parts[3]
        group parts by parts[0] into pictures
        let fullest = pictures.MaxBy(parts => int.Parse(parts[1]))!
        select new[] { fullest[0], fullest[2], fullest[3] };

    static List<string> FindViews()
    {
        var registered = typeof(UIConfig).GetProperties().Where(property => property.PropertyType.IsSubclassOf(typeof(UIInfo)))
            .Select(property => property.PropertyType.GenericTypeArguments[0]);
        var inside = typeof(UIConfig).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && (type.IsSubclassOf(typeof(ATab)) || type.IsSubclassOf(typeof(AMenuPageView))));
        return [.. registered.Concat(inside).Select(type => type.Name).Distinct().Order(StringComparer.Ordinal)];
    }

    /// <summary>Each process takes the next journey as soon as it is free.</summary>
    static List<string> Play(IEnumerable<string> journeys, string folder, string[] arguments)
    {
        var left = new ConcurrentQueue<string>(journeys);
        var told = new ConcurrentBag<string>();
        Task.WaitAll([.. Enumerable.Range(0, Math.Min(Environment.ProcessorCount, left.Count)).Select(_ => Task.Run(PlayNext))]);
        return [.. told];

        void PlayNext()
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!, [ViewCamera.Command, folder, .. arguments])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            };
            using var player = Process.Start(start)!;
            while (left.TryDequeue(out var journey))
            {
                player.StandardInput.WriteLine(journey);
                while (player.StandardOutput.ReadLine() is var line && line != ViewCamera.Done)
                    told.Add(line ?? throw new InvalidOperationException($"The program ended while it played {journey}."));
            }

            player.StandardInput.Close();
            player.WaitForExit();
        }
    }

    /// <summary>All pictures side by side, as many on a sheet as can be told apart.</summary>
    static void SaveSheets(string folder, string[] paths)
    {
        const int columns = 7, rows = 3, width = 270, gap = 10, caption = 24;
        foreach (var old in Directory.GetFiles(folder, "sheet-*.png"))
            File.Delete(old);
        foreach (var (number, chunk) in paths.Chunk(columns * rows).Index())
        {
            using var first = SKBitmap.Decode(chunk[0]);
            var height = width * first.Height / first.Width;
            var filledRows = (chunk.Length - 1) / columns + 1;
            using var surface = SKSurface.Create(new SKImageInfo(columns * (width + gap), filledRows * (height + caption + gap)));
            using var font = new SKFont(SKTypeface.Default, 15);
            using var paint = new SKPaint { Color = SKColors.Black, IsAntialias = true };
            surface.Canvas.Clear(SKColors.White);
            foreach (var (index, path) in chunk.Index())
            {
                var (x, y) = (index % columns * (width + gap), index / columns * (height + caption + gap));
                using var picture = SKImage.FromEncodedData(path);
                surface.Canvas.DrawText(Path.GetFileNameWithoutExtension(path), x, y + caption - 7, SKTextAlign.Left, font, paint);
                surface.Canvas.DrawImage(
                    picture, SKRect.Create(x, y + caption, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            }

            using var image = surface.Snapshot();
            using var file = File.Create(Path.Combine(folder, $"sheet-{number + 1}.png"));
            image.Encode(SKEncodedImageFormat.Png, 90).SaveTo(file);
        }
    }
}
