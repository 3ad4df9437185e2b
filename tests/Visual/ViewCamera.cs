using Desktop;
using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Views;
using Journeys;
using Platform;

namespace Visual;

/// <summary>
/// One of the processes that play for <see cref="ViewPictures"/>. It reads lines with a journey and the names of its pictures to save. Without
/// names it saves none, and tells of each picture which views it would show.
/// </summary>
sealed class ViewCamera(Window window, string folder, TextWriter results) : Host
{
    public const string Command = "play-for-pictures", Done = "";

    /// <summary>More than a view has parts: one that nothing covers comes first.</summary>
    const int Covered = 100_000;

    string journey = "";
    string[] wanted = [];

    public static void Play(string folder, ReadOnlySpan<string> arguments)
    {
        var (setup, _, _) = JourneyPictures.Read(arguments);
        var results = Console.Out;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        var journeys = JourneyPictures.FindAll().ToDictionary(JourneyPictures.NameOf);
        using var window = new Window("Tolvane", setup.Width, setup.Height);
        var camera = new ViewCamera(window, folder, results);
        Setup.Current = setup with { Host = camera, Width = window.Width, Height = window.Height, PicturePrefix = "" };
        while (Console.In.ReadLine()?.Split('\t') is [var name, .. var pictures])
        {
            camera.journey = name;
            camera.wanted = pictures;
            if (journeys.TryGetValue(name, out var method))
                _ = JourneyPictures.Play(method).Count();
            results.WriteLine(Done);
        }
    }

    public override void Render(Camera camera) => window.Render(camera);

    public override void SavePicture(string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        if (wanted.Contains(name))
            window.SavePicture(ViewPictures.PathOf(folder, journey, name));
        if (wanted is not [])
            return;

        foreach (var (view, fullness) in Look())
            results.WriteLine(string.Join('\t', view.Name, fullness, journey, name));
    }

    /// <summary>What shows now, and how much of it.</summary>
    static List<(Type View, int Fullness)> Look()
    {
        Dictionary<Component, (int Count, int Last)> parts = [];
        foreach (var (index, drawn) in Sight.Visible().Index())
            foreach (var thing in Sight.SelfAndParents(drawn.Component.Object))
                foreach (var part in (Component?[])[thing.Get<UIView>(), thing.Get<ATab>(), thing.Get<AMenuPageView>()])
                    if (part != null)
                        parts[part] = (parts.GetValueOrDefault(part).Count + 1, index);

        return
        [
            .. from part in parts
               where part.Key.Object.Get<UIView>(Find.Parents) is not { SpinnerActive: true }
               let covers = parts.Count(other =>
                   other.Key is UIView and not IUIOverlay && other.Value.Last > part.Value.Last && !Sight.IsIn(part.Key.Object, other.Key.Object))
               select (part.Key.GetType(), part.Value.Count - covers * Covered),
        ];
    }
}
