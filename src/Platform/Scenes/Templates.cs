using Newtonsoft.Json.Linq;

namespace Platform;

/// <summary>Looks over itself once its template function has run, and throws when something is wrong, such as a name that nothing has.</summary>
public interface IChecked { void Check(); }

/// <summary>A template could not be built; the message names it and what is wrong.</summary>
public sealed class TemplateException(string message, Exception cause) : Exception(message, cause);

/// <summary>
/// Scene objects to be copied. A template is built once by its function and kept outside the scene: it never wakes, but can be held, compared
/// and read. A copy is made by running the function anew, so nothing that lives is ever copied.
/// </summary>
public static class Templates
{
    static readonly Dictionary<string, Func<Assets, SceneObject>> registered = [];
    static readonly Dictionary<string, Func<Assets, JObject?, SceneObject>> functions = [];
    static int building;

    /// <summary>A template function is running: what it makes stays outside the scene.</summary>
    internal static bool IsBuilding => building > 0;

    /// <summary>Says how the template with this resource path is built; it is loaded through <see cref="Assets.Load{T}"/>.</summary>
    public static void Register(string path, Func<Assets, SceneObject> build) => registered[path] = build;

    /// <summary>
    /// Registers a function for templates that are stored as records. A record names the function, and gives the data to build the template from.
    /// </summary>
    public static void Register<T>(string function, Func<Assets, T, SceneObject> build) where T : new() =>
        functions[function] = (assets, data) => build(assets, data == null ? new T() : data.ToObject<T>(AssetReader.Serializer(assets, typeof(T)))!);

    /// <summary>A template that belongs to another one, such as the cell of a list.</summary>
    public static SceneObject Local(string name, Func<SceneObject> build)
    {
        var template = Build(name, build);
        template.Builder = (name, build);
        return template;
    }

    internal static SceneObject? Load(string path, Assets assets) =>
        registered.TryGetValue(path, out var build) ? Local(path, () => build(assets)) : null;

    internal static SceneObject Load(string name, TemplateRecord record, Assets assets) => functions.TryGetValue(record.Template, out var build)
        ? Local(name, () => build(assets, record.Data))
        : throw new InvalidDataException($"there is no template function \"{record.Template}\"");

    public static bool IsRegistered(string path) => registered.ContainsKey(path);

    /// <summary>A new copy, still outside the scene, and its counterpart of the part that was asked for.</summary>
    internal static (SceneObject Copy, T Counterpart) Copy<T>(T template) where T : PlatformObject
    {
        var wanted = template as SceneObject ?? (template as Component)?.Object
            ?? throw new ArgumentException($"{template} is no template: only scene objects and their components are.");

        List<int> way = [];
        var top = wanted;
        for (; top.Transform.Parent is { } parent; top = parent.Object)
            way.Add(parent.Children.IndexOf(top.Transform));
        if (top.Builder is not { } builder)
            throw new ArgumentException($"{wanted} is no template. Live objects are not copied: register a function that builds it.");

        var copy = Build(builder.Name, builder.Build);
        for (var i = way.Count - 1; i >= 0; i--)
            copy = copy.Transform.Children[way[i]].Object;
        if (way.Count > 0)
            copy.Transform.Detach();
        copy.Name = wanted.Name + " (copy)";
        return (copy, template is Component part ? (T)(PlatformObject)copy.Components[wanted.Components.IndexOf(part)] : (T)(PlatformObject)copy);
    }

    static SceneObject Build(string name, Func<SceneObject> build)
    {
        building++;
        try
        {
            var made = build();
            List<IChecked> all = [];
            made.GetAll(all, Find.Children | Find.Inactive);
            foreach (var part in all)
                part.Check();
            return made;
        }
        catch (Exception e) when (e is not TemplateException)
        {
            throw new TemplateException($"The template \"{name}\" can't be built: {e.Message}", e);
        }
        finally
        {
            building--;
        }
    }

    internal static void Reset()
    {
        registered.Clear();
        functions.Clear();
        building = 0;
    }
}
