using System.Numerics;
using Platform.Models;

namespace Platform.Effects;

/// <summary>
/// Effects that are written as text, in the form that content/effects/battle.txt explains. Each is made as a scene object: in a template
/// function it becomes part of the template, elsewhere it plays at once.
/// </summary>
public sealed class EffectBook
{
    const string ResourceFolder = "effects/";

    static readonly Lazy<EffectBook> standard = new(LoadStandard);

    readonly Dictionary<string, (ScriptLine Heading, List<Action<SceneObject>> Parts)> effects = [];

    /// <summary>The effects that come with the program.</summary>
    public static EffectBook Standard => standard.Value;

    public IEnumerable<string> Names => effects.Keys;

    static EffectBook LoadStandard()
    {
        var book = new EffectBook();
        var assembly = typeof(EffectBook).Assembly;
        foreach (var file in assembly.GetManifestResourceNames().Where(name => name.StartsWith(ResourceFolder, StringComparison.Ordinal)).Order(StringComparer.Ordinal))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            book.Read(file, reader.ReadToEnd());
        }
        return book;
    }

    /// <summary>Adds the effects of a text; later ones replace earlier ones of the same name.</summary>
    public void Read(string file, string text)
    {
        List<Action<SceneObject>>? parts = null;
        foreach (var line in ScriptLine.Split(file, text))
            if (line.IsIndented)
                (parts ?? throw line.Error("this line belongs to no effect")).Add(EffectPart.Read(line));
            else
            {
                if (!line.Take("effect"))
                    throw line.Error($"'{line.Peek}' begins no effect");
                var name = line.Word("the effect's name");
                line.End("spin");
                effects[name] = (line, parts = []);
            }
    }

    public bool Has(string name) => effects.ContainsKey(name);

    /// <summary>A new scene object that shows the effect.</summary>
    public SceneObject Make(string name)
    {
        if (!effects.TryGetValue(name, out var effect))
            throw new ArgumentException($"There is no effect \"{name}\".");
        var root = new SceneObject(name);
        foreach (var add in effect.Parts)
            add(root);
        if (effect.Heading.Option("spin", 0) is not 0 and var spin)
            root.Add(new Turning { DegreesPerSecond = new Vector3(0, spin, 0) });
        return root;
    }

    /// <summary>Shows the effect at a place and removes it when it is over.</summary>
    public SceneObject Play(string name, Vector3 place, Transform? parent = null)
    {
        var effect = Make(name);
        effect.Transform.Position = place;
        effect.Transform.SetParent(parent, keepWorld: true);
        effect.Add(new EndOfEffect());
        return effect;
    }
}

/// <summary>Turns its object for ever.</summary>
public sealed class Turning : Component, IAnimated
{
    public Vector3 DegreesPerSecond { get; init; }

    void IAnimated.Animate() =>
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Angles.Turn(DegreesPerSecond * Clock.FrameTime));
}

/// <summary>Lets a sprite grow and fade over its time, once or again and again.</summary>
public sealed class Fading : Component, IAnimated
{
    float time;

    public float Seconds { get; init; } = 1;
    public bool Loops { get; init; }
    public Vector2 Size { get; init; } = Vector2.One;
    public Colour From { get; init; } = Colour.White;
    public Colour To { get; init; } = Colour.White;

    public bool IsOver => !Loops && time >= Seconds;

    protected override void OnEnabled()
    {
        time = 0;
        Show(0);
    }

    void IAnimated.Animate()
    {
        time += Clock.FrameTime;
        Show(Loops ? time / Seconds % 1 : MathF.Min(time / Seconds, 1));
    }

    void Show(float share)
    {
        // Things that spread out are fast at first.
        var spread = 1 - (1 - share) * (1 - share);
        Transform.LocalScale = new Vector3(float.Lerp(Size.X, Size.Y, Loops ? share : spread));
        if (Object.Get<SpriteRenderer>() is { } sprite)
            sprite.Colour = Colour.Lerp(From, To, share);
    }
}

/// <summary>Removes an effect when nothing of it plays any more.</summary>
sealed class EndOfEffect : Component, ILateUpdate
{
    readonly List<Particles> particles = [];
    readonly List<Fading> fadings = [];

    public void LateUpdate()
    {
        Object.GetAll(particles, Find.Children);
        Object.GetAll(fadings, Find.Children);
        // Without such parts it stays until somebody removes it.
        if (particles.Count + fadings.Count > 0 && !particles.Exists(one => one.IsPlaying) && !fadings.Exists(one => !one.IsOver))
            Scene.Destroy(Object);
    }
}
