using System.Numerics;

namespace Platform;

/// <summary>Everything that is there: the objects at the top, how they come and how they go.</summary>
public static class Scene
{
    static readonly Dictionary<string, Action> builders = [];
    static readonly List<string> layers = [];
    static readonly List<PlatformObject> leaving = [];
    static readonly List<Component> awaitingStart = [];
    static string? toLoad;

    /// <summary>In their order. To change them, change their parents.</summary>
    public static List<SceneObject> Roots { get; } = [];

    /// <summary>The names by which drawing is ordered, lowest first.</summary>
    public static List<string> SortingLayers { get; } = [];

    /// <summary>Names a scene and says how it is built.</summary>
    public static void Register(string name, Action build) => builders[name] = build;

    /// <summary>
    /// Destroys all objects at the top that were not told to survive and builds a registered scene, when the frame settles;
    /// outside a frame at once.
    /// </summary>
    public static void Load(string name)
    {
        if (!builders.ContainsKey(name))
            throw new ArgumentException($"No scene is registered as \"{name}\".");

        toLoad = name;
        if (!FrameLoop.InFrame)
            Settle();
    }

    /// <summary>The first active object of that name, depth first.</summary>
    public static SceneObject? Find(string name)
    {
        foreach (var root in Roots)
            if (Find(root, name) is { } found)
                return found;

        return null;
    }

    /// <summary>The number of a layer; a new name gets the next one.</summary>
    public static int LayerOf(string name)
    {
        var at = layers.IndexOf(name);
        if (at >= 0)
            return at;
        if (layers.Count == 32)
            throw new InvalidOperationException($"There is no room for the layer \"{name}\": 32 are the most.");

        layers.Add(name);
        return layers.Count - 1;
    }

    /// <summary>The object whose collider the ray meets first.</summary>
    public static SceneObject? Hit(Ray ray)
    {
        var (nearest, distance) = ((SceneObject?)null, float.PositiveInfinity);
        foreach (var collider in BoxCollider.All)
            if (!collider.Gone && collider.Hit(ray) is { } hit && hit < distance)
            {
                nearest = collider.Object;
                distance = hit;
            }
        return nearest;
    }

    /// <summary>Makes a copy of a template, or of one of its parts, and gives the copy's counterpart of what was asked for.</summary>
    /// <param name="worldPlacement">Whether the template's placement counts in the world or relative to the parent.</param>
    public static T Create<T>(T template, Transform? parent = null, bool worldPlacement = false) where T : PlatformObject
    {
        var (copy, result) = Templates.Copy(template);
        copy.Transform.SetParent(parent, worldPlacement);
        return result;
    }

    public static T Create<T>(T template, Vector3 position, Quaternion rotation, Transform? parent = null) where T : PlatformObject
    {
        var (copy, result) = Templates.Copy(template);
        (copy.Transform.LocalPosition, copy.Transform.LocalRotation) = (position, rotation);
        copy.Transform.SetParent(parent, keepWorld: true);
        return result;
    }

    /// <summary>
    /// The thing reads as missing at once, a scene object together with its components. They leave the scene when the frame settles; until then
    /// the children are alive, and one that is moved to another parent survives. A second call does nothing.
    /// </summary>
    public static void Destroy(PlatformObject? thing)
    {
        if (thing == null || thing.Gone || !Vanish(thing))
            return;

        if (thing is SceneObject or Component)
            leaving.Add(thing);
        else
            thing.Release();
    }

    /// <summary>Does all of <see cref="Destroy"/> inside the call.</summary>
    public static void DestroyNow(PlatformObject? thing)
    {
        if (thing == null || (thing.Gone && thing is not (SceneObject or Component)) || !Vanish(thing))
            return;

        Leave(thing);
    }

    static bool Vanish(PlatformObject thing)
    {
        if (thing is Transform transform)
        {
            Log.Write(LogType.Error, $"The transform of {transform.Object} can't be destroyed alone.", thing);
            return false;
        }

        thing.Gone = true;
        if (thing is SceneObject { Components: var components })
            foreach (var component in components)
                component.Gone = true;
        return true;
    }

    static void Leave(PlatformObject thing)
    {
        switch (thing)
        {
            case SceneObject scene: scene.Leave(); break;
            case Component component:
                if (component.Object.Components.Remove(component))
                    component.Release();
                break;
            default: thing.Release(); break;
        }
    }

    internal static void AddRoot(SceneObject root)
    {
        root.IsRoot = true;
        Roots.Add(root);
    }

    internal static void RemoveRoot(SceneObject root)
    {
        root.IsRoot = false;
        // Most roots are new objects on their way to a parent.
        Roots.RemoveAt(Roots.LastIndexOf(root));
    }

    internal static void MoveRoot(SceneObject root, int index)
    {
        if (!Roots.Remove(root))
            return;

        Roots.Insert(Math.Clamp(index, 0, Roots.Count), root);
    }

    internal static void AwaitStart(Component component) => awaitingStart.Add(component);

    /// <summary>Starts the components that were enabled since the last phase, and those that they bring into the scene.</summary>
    internal static void StartWaiting()
    {
        for (var i = 0; i < awaitingStart.Count; i++)
            awaitingStart[i].Start();
        awaitingStart.Clear();
    }

    /// <summary>Destroyed objects leave, then another scene takes the place of this one if that was asked for.</summary>
    internal static void Settle()
    {
        LetLeave();
        if (toLoad == null)
            return;

        var build = builders[toLoad];
        toLoad = null;
        foreach (var root in Roots)
            if (!root.Survives)
                Destroy(root);
        LetLeave();
        Guard.Run(build);
    }

    static void LetLeave()
    {
        for (var i = 0; i < leaving.Count; i++)
            Leave(leaving[i]);
        leaving.Clear();
    }

    /// <summary>Empties the scene and forgets what was registered.</summary>
    internal static void Reset()
    {
        LetLeave();
        while (Roots.Count > 0)
            DestroyNow(Roots[^1]);
        LetLeave();
        awaitingStart.Clear();
        builders.Clear();
        layers.Clear();
        layers.Add("Default");
        SortingLayers.Clear();
        SortingLayers.Add("Default");
        toLoad = null;
    }

    static SceneObject? Find(SceneObject at, string name)
    {
        if (!at.Active || at.Gone)
            return null;
        if (at.Name == name)
            return at;

        foreach (var child in at.Transform.Children)
            if (Find(child.Object, name) is { } found)
                return found;

        return null;
    }
}
