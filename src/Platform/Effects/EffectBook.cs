using System.Numerics;
using Platform.Models;

namespace Platform.Effects;

/// <summary>
/// Effects that are written as text, in the form that content/effects/README.md explains. Each is made as a scene object: in a template
/// function it becomes part of the template, elsewhere it plays at once.
/// </summary>
public sealed class EffectBook
{
    static readonly Lazy<EffectBook> standard = new(() =>
    {
        var book = new EffectBook();
        foreach (var (file, text) in ContentTexts.In("effects"))
            book.Read(file, text);
        return book;
    });

    readonly OrderedDictionary<string, (string File, List<EffectPart> Parts)> effects = [];

    /// <summary>The effects that come with the program.</summary>
    public static EffectBook Standard => standard.Value;

    public IEnumerable<string> Names => effects.Keys;

    public IEnumerable<string> NamesIn(string file) => Names.Where(name => effects[name].File == file);

    public bool Has(string name) => effects.ContainsKey(name);

    /// <summary>Adds the effects of a text; later ones replace earlier ones of the same name.</summary>
    public void Read(string file, string text)
    {
        foreach (var (heading, lines) in ContentTexts.Blocks(file, text, "effect"))
        {
            var name = heading.Word("the effect's name");
            var basis = heading.Options.TryGetValue("from", out var other)
                ? Has(other) ? effects[other].Parts : throw heading.Error($"there is no effect '{other}' above")
                : [];
            heading.End("from");
            effects[name] = (file, [.. basis, .. lines.Select(EffectPartReader.Read)]);
        }
    }

    /// <summary>How long an effect lasts until the last of it is gone; infinite for one that stays until somebody removes it.</summary>
    public float SecondsOf(string name) => PartsOf(name).Select(part => part.Seconds).DefaultIfEmpty().Max();

    /// <summary>A new scene object that shows the effect, and shows it anew whenever it is switched on. It has an <see cref="Effect"/>.</summary>
    public SceneObject Make(string name)
    {
        var effect = new SceneObject(name).Add(new Effect());
        foreach (var part in PartsOf(name))
            part.AddTo(effect);
        return effect.Object;
    }

    /// <summary>Shows the effect at a place and removes it when it is over.</summary>
    public Effect Play(string name, Vector3 place, Transform? parent = null, bool realTime = false)
    {
        var effect = Make(name).Get<Effect>()!;
        effect.RealTime = realTime;
        effect.Transform.Position = place;
        effect.Transform.SetParent(parent, keepWorld: true);
        if (SecondsOf(name) is var seconds && float.IsFinite(seconds))
            effect.StartRoutine(Remove(effect, seconds));
        return effect;
    }

    List<EffectPart> PartsOf(string name) =>
        effects.TryGetValue(name, out var effect) ? effect.Parts : throw new ArgumentException($"There is no effect \"{name}\".");

    static IEnumerator<Wait> Remove(Effect effect, float seconds)
    {
        yield return effect.RealTime ? Wait.RealSeconds(seconds) : Wait.Seconds(seconds);
        Scene.Destroy(effect.Object);
    }
}
