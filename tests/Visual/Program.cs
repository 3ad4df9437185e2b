using Desktop;
using Platform;
using Visual;

const string Usage = """
    [PARTS OF NAMES]                  a window, in which the left and right arrows change the scene and the space bar saves a picture
    scenes FOLDER [PARTS OF NAMES]    saves pictures of the scenes
    measure [PARTS OF NAMES]          prints how fast they are drawn
    journeys FOLDER [PARTS OF NAMES]  plays the journeys of the tests and saves their pictures; tests/Journeys/README.md has its options
    pictures FOLDER [PARTS OF NAMES]  saves a picture of every view of the game, out of the journeys
    """;

if (args is ["pictures", var gallery, .. var wishes])
    return ViewPictures.Save(gallery, wishes) ? 0 : 1;

if (args is [ViewCamera.Command, var gathered, .. var same])
{
    ViewCamera.Play(gathered, same);
    return 0;
}

if (args is ["journeys", var into, .. var options])
    return JourneyPictures.Save(into, options) ? 0 : 1;

(Action<List<VisualScene>, Window> Run, string[] Parts) asked = args switch
{
    ["scenes", var folder, .. var parts] => ((scenes, _) => SavePictures(scenes, folder), parts),
    ["measure", .. var parts] => (FrameTimes.Print, parts),
    _ => ((scenes, _) => Browser.Show(scenes), args),
};
var all = VisualScene.FindAll();
var chosen = all.FindAll(scene => asked.Parts is [] || asked.Parts.Any(part => scene.Name.Contains(part, StringComparison.OrdinalIgnoreCase)));
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"{Usage}\n\nNo scene has such a name. There are: {string.Join(", ", all.Select(scene => scene.Name))}");
    return 1;
}

using var window = new Window("Tolvane", 540, 960);
FrameLoop.Start(new Options { DataFolder = Path.Combine(Path.GetTempPath(), "tolvane-visual") }, window);
var faults = new FaultCount();
foreach (var scene in chosen)
    Scene.Register(scene.Name, scene.Build);
asked.Run(chosen, window);
FrameLoop.Quit();
return faults.HasAny ? 1 : 0;

static void SavePictures(List<VisualScene> scenes, string folder)
{
    const double frame = 1 / 60.0;
    // What was saved since the last build shows too.
    _ = new ContentWatch();
    foreach (var scene in scenes)
    {
        Scene.Load(scene.Name);
        for (var time = 0.0; time < scene.PictureAt; time += frame)
            FrameLoop.Step(frame);
        Screen.Save(Path.Combine(folder, $"{scene.Name}.png"));
    }
}
