using System.Diagnostics;
using Desktop;
using Platform;
using Visual;

// No argument: a window, in which the left and right arrows change the scene and the space bar saves a picture. Content that is saved
// meanwhile shows at once.
// "pictures FOLDER [PART OF A NAME]" saves pictures of all scenes; "measure [PART OF A NAME]" prints frames a second.
var scenes = VisualScene.FindAll();
var part = args.Length > 0 ? args[^1] : "";
var chosen = args is ["pictures", _, _] or ["measure", _] or [not ("pictures" or "measure")]
    ? scenes.FindAll(scene => scene.Name.Contains(part, StringComparison.OrdinalIgnoreCase))
    : scenes;
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"No scene's name contains \"{part}\". There are: {string.Join(", ", scenes.Select(scene => scene.Name))}");
    return 1;
}

var faults = 0;
using var window = new Window("Tolvane", 540, 960);
FrameLoop.Start(new Options { DataFolder = Path.Combine(Path.GetTempPath(), "tolvane-visual") }, window);
Log.Written += (text, trace, type) =>
{
    if (type is LogType.Error or LogType.Exception or LogType.Assert)
        faults++;
};
foreach (var scene in chosen)
    Scene.Register(scene.Name, scene.Build);

if (args.Length > 0 && args[0] == "pictures")
    SavePictures(args[1]);
else if (args.Length > 0 && args[0] == "measure")
    Measure();
else
    Show();
FrameLoop.Quit();
return faults > 0 ? 1 : 0;

void SavePictures(string folder)
{
    const double frame = 1 / 60.0;
    Directory.CreateDirectory(folder);
    _ = new ContentWatch();
    foreach (var scene in chosen)
    {
        Scene.Load(scene.Name);
        for (var time = 0.0; time < scene.PictureAt; time += frame)
            FrameLoop.Step(frame);
        Screen.Save(Path.Combine(folder, $"{scene.Name}.png"));
    }
}

void Measure()
{
    const int frames = 100, warmUp = 10;
    foreach (var scene in chosen)
        for (var quality = 0; quality <= 2; quality++)
        {
            Screen.Quality = quality;
            var first = Stopwatch.StartNew();
            Scene.Load(scene.Name);
            FrameLoop.Step(1 / 60.0);
            first.Stop();
            for (var i = 0; i < warmUp; i++)
                FrameLoop.Step(1 / 60.0);
            var times = new double[frames];
            var work = Process.GetCurrentProcess().TotalProcessorTime;
            for (var i = 0; i < frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                FrameLoop.Step(1 / 60.0);
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            work = Process.GetCurrentProcess().TotalProcessorTime - work;
            Array.Sort(times);
            Console.WriteLine(
                $"{scene.Name,-20} quality {quality}   first frame {first.Elapsed.TotalMilliseconds,5:f0} ms   then {1000 / times.Average(),5:f0} a second   median"
                + $" {times[frames / 2],5:f1} ms   best {times[0],5:f1} ms   work of all cores {work.TotalMilliseconds / frames,5:f1} ms   {window.Calls} calls");
            if (Camera.All.Count == 0)
                break;
        }
}

void Show()
{
    var shown = 0;
    var watch = new ContentWatch();
    Scene.Load(chosen[0].Name);
    var last = Stopwatch.GetTimestamp();
    while (FrameLoop.IsRunning)
    {
        var seconds = Stopwatch.GetElapsedTime(last).TotalSeconds;
        last = Stopwatch.GetTimestamp();
        FrameLoop.Step(seconds);
        if (Keys.WentDown(Key.Space))
            Screen.Save($"{chosen[shown].Name}.png");
        if (Clock.Frame % 30 == 0 && watch.ReadChanges())
            Scene.Load(chosen[shown].Name);
        var step = Keys.WentDown(Key.Right) ? 1 : Keys.WentDown(Key.Left) ? -1 : 0;
        if (step == 0)
            continue;
        shown = (shown + step + chosen.Count) % chosen.Count;
        Scene.Load(chosen[shown].Name);
    }
}
