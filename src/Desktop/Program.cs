using System.Globalization;
using Desktop;
using Game;
using Platform;

// Starts the game. "--seconds N" ends it after so long and "--picture FILE" saves its last frame: for whoever checks that it starts.
const int width = 540, height = 960;
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

var seconds = 0.0;
if (Option("--seconds") is { } text && !double.TryParse(text, CultureInfo.InvariantCulture, out seconds))
{
    Console.Error.WriteLine($"\"{text}\" is no number of seconds.");
    return 1;
}

var faults = 0;
using var window = new Window("Tolvane", width, height);
FrameLoop.Start(new Options { Width = width, Height = height }, window);
Log.Written += (message, trace, type) =>
{
    if (type is LogType.Error or LogType.Exception or LogType.Assert)
        faults++;
};
using var server = new LocalServer();
if (seconds > 0)
    new SceneObject("End of the check").Add(new Ending(seconds, () =>
    {
        if (Option("--picture") is { } path)
            Screen.Save(path);
    })).Object.Survive();
GameClient.Register();
Scene.Load("Splash");
server.Wait();
FrameLoop.Run();
return faults > 0 ? 2 : 0;
