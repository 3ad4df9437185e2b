namespace Platform;

/// <summary>
/// A class of a native library, called by the names of its methods. Here a stand-in answers, if one is registered. Such libraries report
/// back by <see cref="SceneObject.Send"/> to a scene object that both sides know by name.
/// </summary>
public sealed class NativeClass(string name)
{
    static readonly Dictionary<string, Func<string, object?[], object?>> standIns = [];

    public string Name { get; } = name;

    /// <summary>The answer as the type that is wanted; its default when there is none.</summary>
    public T? Call<T>(string method, params object?[] arguments)
    {
        // Arguments may be keys or tokens, so they stay off the list.
        Services.Note(Name, method);
        return standIns.TryGetValue(Name, out var answer) && answer(method, arguments) is T result ? result : default;
    }

    public void Call(string method, params object?[] arguments) => Call<object>(method, arguments);

    /// <summary>Says what answers in place of the library.</summary>
    public static void StandIn(string name, Func<string, object?[], object?> answer) => standIns[name] = answer;

    /// <summary>What a library reports back, at the start of a later frame. Without an object of that name, nothing happens.</summary>
    public static void Report(string sceneObject, string method, string text) =>
        FrameLoop.Post(() => Scene.Find(sceneObject)?.Send(method, text));

    internal static void Reset() => standIns.Clear();
}
