using Platform.Rooms;
using Visual.Scenes;

namespace Visual;

/// <summary>Something to look at. Every class that derives from this one is found and shown, and each figure has a scene of its own.</summary>
abstract class VisualScene
{
    public virtual string Name => GetType().Name;

    /// <summary>Seconds after which the picture is taken.</summary>
    public virtual float PictureAt => 0.5f;

    /// <summary>Puts the scene together out of scene objects, as a registered scene of the game would.</summary>
    public abstract void Build();

    public static List<VisualScene> FindAll() =>
        [.. ((IEnumerable<VisualScene>)[.. typeof(VisualScene).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(VisualScene)) && !type.IsAbstract && type.GetConstructor([]) != null)
            .Select(type => (VisualScene)Activator.CreateInstance(type)!),
            .. Roster.All.Select(name => new FigureSheet(name)),
            .. RoomStyle.Standard.Keys.Select(place => new Meetings(place))])
            .OrderBy(scene => scene.Name, StringComparer.Ordinal)];
}
