using Platform;

namespace Game.Core;

/// <summary>Owns the tree of stored values. It works from its construction on, since others use it before its turn comes.</summary>
public class PersistenceController : Controller
{
    readonly Persistence root = new(new PreferencesPersistanceProvider(Preferences.Plain));

    /// <summary>The node of an owner; most are called after their class.</summary>
    public Persistence this[string key] => root[key];

    protected override void OnPreinitialize() => Lifetime.AddAction(root.Provider.Save);
}
