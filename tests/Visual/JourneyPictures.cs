using System.Reflection;
using Desktop;
using Journeys;
using Journeys.Tests;
using Platform;
using Xunit;
using Xunit.Sdk;

namespace Visual;

/// <summary>Plays the journeys of the tests in a window, and saves the pictures that they ask for.</summary>
static class JourneyPictures
{
    /// <returns>Whether there were such journeys and all came to their end.</returns>
    public static bool Save(string folder, ReadOnlySpan<string> arguments)
    {
        var (setup, watches, parts) = Read(arguments);
        var journeys = FindAll().FindAll(method => parts is [] || parts.Exists(part => NameOf(method).Contains(part, StringComparison.OrdinalIgnoreCase)));
        if (journeys is [])
            Console.Error.WriteLine("No journey has such a name.");

        // The game's log would bury the results; its errors still show.
        var results = Console.Out;
        Console.SetOut(TextWriter.Null);
        using var window = new Window("Tolvane", setup.Width, setup.Height);
        // In a wide window the game takes only a column.
        setup = setup with { Width = window.Width, Height = window.Height };
        var failures = 0;
        foreach (var method in journeys)
        {
            var prefix = Path.Combine(folder, $"{method.ReflectedType!.Name.Replace("Journeys", "")}-");
            Setup.Current = setup with { Host = watches ? window : new PicturesOnly(window), PicturePrefix = prefix };
            foreach (var failure in Play(method))
            {
                results.WriteLine($"{NameOf(method)}: {failure ?? "passed"}");
                if (failure != null)
                    failures++;
            }
        }

        return journeys is not [] && failures == 0;
    }

    public static List<MethodInfo> FindAll() =>
    [
        .. typeof(ShellJourneys).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Journey)) && !type.IsAbstract)
            .SelectMany(type => type.GetMethods().Where(method => method.IsDefined(typeof(FactAttribute)))),
    ];

    public static string NameOf(MethodInfo method) => $"{method.ReflectedType!.Name}.{method.Name}";

    /// <summary>Plays a journey with each of its rows of data.</summary>
    /// <returns>What went wrong in each, or null.</returns>
    public static IEnumerable<string?> Play(MethodInfo method) => RowsOf(method).Select(row => Play(method, row));

    public static (Setup Setup, bool Watches, List<string> Parts) Read(ReadOnlySpan<string> arguments)
    {
        var setup = new Setup();
        var watches = false;
        List<string> parts = [];
        for (var i = 0; i < arguments.Length; i++)
        {
            if (arguments[i] == "--size" && arguments[++i].Split('x') is [var width, var height])
                setup = setup with { Width = int.Parse(width), Height = int.Parse(height) };
            else if (arguments[i] == "--language")
                setup = setup with { Language = arguments[++i] };
            else if (arguments[i] == "--watch")
                watches = true;
            else
                parts.Add(arguments[i]);
        }

        return (setup, watches, parts);
    }

    /// <summary>For a row that consists of a single null, the attribute gives null instead of the row.</summary>
    static IEnumerable<object?[]> RowsOf(MethodInfo method) =>
        method.GetParameters() is [] ? [[]] : method.GetCustomAttributes<DataAttribute>().SelectMany(data => data.GetData(method)).Select(row => row ?? [null]);

    static string? Play(MethodInfo method, object?[] row)
    {
        Journey? journey = null;
        var failure = Record.Exception(
            () => method.Invoke(journey = (Journey)Activator.CreateInstance(method.ReflectedType!)!, method.ResolveMethodArguments(row)));
        var atEnd = Record.Exception(() => journey?.Dispose());
        return (failure ?? atEnd)?.GetBaseException() is { } fault ? $"{string.Join(", ", row)}\n{fault}" : null;
    }

    /// <summary>Draws into the window only what is to be saved, and leaves the input to the scripted player.</summary>
    sealed class PicturesOnly(Window window) : Host
    {
        public override void Render(Camera camera) => window.Render(camera);

        public override void SavePicture(string path) => window.SavePicture(path);
    }
}
