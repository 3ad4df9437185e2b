/*
 * Hands out previews that are created once for each template and then reused. The GetRenderTexture
 * overloads find the template, by kind through GetPrefab if need be, and end in GetItemFromPool,
 * which creates, injects and initialises a preview on first request and notes the lifetime as a
 * keeper. When the last keeper ends, Release only switches the preview off, and a later request
 * switches the same one on again. Textures are bound to the controller's lifetime, not the
 * caller's, so they outlast the single request.
 */
using Game.UI.Presets;
using Platform;

namespace Game.UI;

/// <summary>
/// Keeps one preview for each template, which all who ask for it share: the first request settles its size and quality. It draws for as
/// long as one of their lifetimes lasts.
/// </summary>
public sealed class UIRenderTextureController : Controller
{
    /// <summary>
    /// A set and not a counter: a lifetime that asks twice is one keeper and is released once.
    /// </summary>
    sealed record SharedPreview(RawImageObjectHelper Instance, HashSet<Lifetime> Keepers);

    [Inject] readonly IInjector injector = null!;
    [Inject] readonly RawObjectsPreset objectsPreset = null!;
    [Inject] readonly RenderTextureQualitySettings customQualitySettings = null!;

    readonly Dictionary<RawImageObjectHelper, SharedPreview> previews = [];

    public RawImageObjectHelper? GetRenderTexture(Lifetime lifetime, RawObjectType kind, RenderTextureQualitySettings? settings = null) =>
        GetRenderTexture<RawImageObjectHelper>(lifetime, kind, settings);

    public T? GetRenderTexture<T>(Lifetime lifetime, RawObjectType kind, RenderTextureQualitySettings? settings = null) where T : RawImageObjectHelper =>
        GetRenderTexture(lifetime, GetPrefab<T>(kind), settings);

    /// <summary>
    /// A kind without a template is logged by GetPrefab and comes out as null.
    /// </summary>
    public T? GetRenderTexture<T>(Lifetime lifetime, RawObjectType kind, float width, float height, RenderTextureQualitySettings? settings = null)
        where T : RawImageObjectHelper => GetRenderTexture(lifetime, GetPrefab<T>(kind), width, height, settings);

    /// <summary>A new preview's texture is as large as its own rectangle.</summary>
    public T? GetRenderTexture<T>(Lifetime lifetime, T? template, RenderTextureQualitySettings? settings = null) where T : RawImageObjectHelper =>
        GetItemFromPool(lifetime, template, preview => preview.Init(Lifetime, settings ?? customQualitySettings));

    /// <summary>
    /// The size counts only if the preview is new: after a request for 512 by 512, one for 256 by
    /// 256 gets the preview made for 512.
    /// </summary>
    public T? GetRenderTexture<T>(Lifetime lifetime, T? template, float width, float height, RenderTextureQualitySettings? settings = null)
        where T : RawImageObjectHelper =>
            GetItemFromPool(lifetime, template, preview => preview.Init(Lifetime, width, height, settings ?? customQualitySettings));

    public T? GetPrefab<T>(RawObjectType kind) where T : RawImageObjectHelper
    {
        // A template that is not a T counts as missing and is logged in the same way.
        var template = objectsPreset.GetPrefab(kind) as T;
        if (template == null)
            Log.Write(LogType.Error, $"No element with kind: {kind.ToString().ToUpperInvariant()} in {nameof(RawObjectsPreset)}");
        return template;
    }

    /// <summary>None without a template or a lifetime.</summary>
    public T? GetItemFromPool<T>(Lifetime? lifetime, T? template, Action<T> initialize) where T : RawImageObjectHelper
    {
        if (lifetime == null)
            Log.Write(LogType.Error, $"{nameof(UIRenderTextureController)}: Try to create prefab with lifetime = null");
        // A lifetime that has already ended gives null without a log entry.
        if (lifetime is not { IsTerminated: false } || template == null)
            return null;

        if (!previews.TryGetValue(template, out var shared))
        {
            var instance = Scene.Create(template);
            injector.Inject(instance);
            // Filed before it is initialised, so a request for the same template from within that
            // call finds this instance. Injection comes first, so the call can rely on injected
            // fields.
            previews[template] = shared = new(instance, []);
            initialize(instance);
        }

        shared.Instance.Object.Active = true;
        // Adds the release only for a new keeper, so each lifetime has one for this preview.
        if (shared.Keepers.Add(lifetime))
            lifetime.AddAction(() => Release(shared, lifetime));
        return (T)shared.Instance;
    }

    protected override void OnDispose()
    {
        foreach (var shared in previews.Values)
            Scene.Destroy(shared.Instance.Object);
        previews.Clear();
    }

    static void Release(SharedPreview shared, Lifetime keeper)
    {
        shared.Keepers.Remove(keeper);
        // With keepers A and B, the end of A leaves it drawing and the end of B stops it. The
        // preview may be gone already, because the controller destroys it on disposal.
        if (shared.Keepers.Count == 0)
            shared.Instance.Live()?.Object.Active = false;
    }
}
