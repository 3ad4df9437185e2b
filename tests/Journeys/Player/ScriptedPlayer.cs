using Desktop;
using Game;
using Newtonsoft.Json;
using Platform;

namespace Journeys;

/// <summary>
/// Plays the whole real client against the real server, and can do only what a person can. When it is disposed, every error in the log that
/// was not announced and everything wrong that it saw on a screen fails the journey. This file starts and ends the client.
/// </summary>
public sealed partial class ScriptedPlayer : IDisposable
{
    readonly Setup setup;
    readonly SteppedClock clock = new();
    readonly ScreenCheck screenCheck = new();
    readonly string root = Directory.CreateTempSubdirectory("tolvane-journey-").FullName;
    readonly Random answerTimes = new(1);
    readonly List<(LogType Type, string Text)> logged = [];
    readonly List<string> errors = [], announced = [];
    LocalServer? ownServer;
    int starts;

    public ScriptedPlayer(Setup setup)
    {
        this.setup = setup;
        Server = new TestServer(clock);
        DataFolder = Path.Combine(root, "first");
    }

    public TestServer Server { get; }
    public Host Host => setup.Host;

    /// <summary>Where the client keeps its files.</summary>
    public string DataFolder { get; private set; }

    /// <summary>What the client's settings file holds beside the server's address, from its next start.</summary>
    public Dictionary<string, string> ClientSettings { get; } = [];

    /// <summary>The kind of device that the client passes for, from its next start.</summary>
    public DeviceKind DeviceKind { get; set; } = new Options().Device;

    /// <summary>The next start runs a server inside the game, as a player's does; <see cref="Server"/> is then that of somebody else, on its port.</summary>
    public bool RunsOwnServer { get; set; }

    /// <summary>Only a debug build logs its errors. From the next start.</summary>
    public bool IsDebugBuild { get; set; } = true;

    /// <summary>Calls time out after some seconds of real time, as in a player's game. Only for journeys about timeouts. From the next start.</summary>
    public bool CallsTimeOut { get; set; }

    /// <summary>Otherwise each start finds the privacy question answered and the first comic seen.</summary>
    public bool IsNewToTheGame { get; set; }

    public string DeviceId { get; private set; } = "";

    /// <summary>What the server holds of this player now.</summary>
    public CharacterDto OnServer => Server.Character(DeviceId);

    /// <summary>Everything that the client has logged, over all its starts.</summary>
    public IReadOnlyList<(LogType Type, string Text)> Logged
    {
        get
        {
            lock (logged)
                return [.. logged];
        }
    }

    /// <summary>Starts the client and waits for its first screen. The first start has <see cref="Account.Ready"/> unless another is given.</summary>
    public void Start(Account? account = null)
    {
        Launch(account);
        WaitUntilLoaded();
    }

    /// <summary>Starts the client and returns before its first frame.</summary>
    public void Launch(Account? account = null, string scene = GameClient.GameScene)
    {
        Boot(account);
        Scene.Load(scene);
    }

    /// <summary>All of a start but the loading of the first scene: server, account, frame loop and templates are there.</summary>
    public void Boot(Account? account = null)
    {
        var hasStarted = starts > 0;
        if (!hasStarted)
            Server.Start();

        ClientSettings["Host"] = ClientSettings.GetValueOrDefault("Host", Server.Address);
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(DataFolder).FullName, "settings.json"), JsonConvert.SerializeObject(ClientSettings));
        FrameLoop.Start(
            new Options
            {
                DataFolder = DataFolder,
                Seed = ++starts,
                StoreKeyFile = Server.StoreKeyFile,
                WebTimesOut = CallsTimeOut,
                FramesToAnswer = () => answerTimes.Next((int)(LongestAnswer * FramesPerSecond) + 1),
                Utc = clock.Now,
                DebugBuild = IsDebugBuild,
                Device = DeviceKind,
                Width = setup.Width,
                Height = setup.Height,
            },
            Host);
        Log.Written += OnLogged;
        Terms.Language = setup.Language;
        if (!IsNewToTheGame)
        {
            Preferences.Plain.Set(PrivacyPolicyController.AgreedKey, 1);
            Preferences.Plain.Set(ComicsBundleLoadingController.ShownKey, 1);
        }

        DeviceId = Device.Id;
        ownServer = RunsOwnServer ? LocalServer.OfSettings() : null;
        if (ownServer == null && (account ?? (hasStarted ? null : Account.Ready)) is { } prepared)
            Prepare(prepared);

        GameClient.Register(ownServer);
    }

    /// <summary>Closes the program as its window's cross does.</summary>
    public void Quit()
    {
        FrameLoop.Quit();
        ownServer?.Dispose();
        ownServer = null;
    }

    /// <summary>
    /// Ends the client without warning: its files stay as the last frame left them, in another folder, since Windows moves none that has open files.
    /// The server lives on.
    /// </summary>
    public void Kill()
    {
        Preferences.WriteAll();
        var copy = Path.Combine(root, $"killed-{starts}");
        foreach (var file in Directory.GetFiles(DataFolder, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(copy, Path.GetRelativePath(DataFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            try
            {
                File.Copy(file, target);
            }
            catch (IOException)
            {
                // Another thread is writing this temporary file, or has just renamed it; a kill would leave it unfinished.
                File.WriteAllBytes(target, []);
            }
        }

        // What the game does while it is taken down must reach neither its files nor the log.
        Log.Written -= OnLogged;
        Quit();
        AwaitOtherThreads();
        DataFolder = copy;
    }

    /// <summary>Closes the program and starts it again.</summary>
    public void Restart()
    {
        Quit();
        Start();
    }

    /// <summary>Closes the program and goes to another machine, which has a data folder of its own. This one is called "first".</summary>
    public void SwitchDevice(string name)
    {
        Quit();
        DataFolder = Path.Combine(root, name);
    }

    /// <summary>Errors in the log, and findings on a screen, that contain one of these texts belong to the journey.</summary>
    public void Expect(params string[] parts) => announced.AddRange(parts);

    public void Dispose()
    {
        Quit();
        AwaitOtherThreads();
        Server.Dispose();
        Directory.Delete(root, recursive: true);
        if (Problems() is [_, ..] problems)
            throw new JourneyException($"The journey met problems:\n{string.Join("\n", problems)}");
    }

    List<string> Problems()
    {
        lock (logged)
            return [.. errors.Concat(screenCheck.Findings).Distinct().Where(problem => !announced.Exists(problem.Contains)).Take(20)];
    }

    void OnLogged(string text, string trace, LogType type)
    {
        lock (logged)
        {
            logged.Add((type, text));
            if (type is LogType.Error or LogType.Assert or LogType.Exception)
                errors.Add($"{type}: {text}\n{string.Join("\n", trace.Split('\n').Take(6))}");
        }
    }
}
