/*
 * Lends copies of animation templates to containers and takes each back when the borrowing
 * lifetime ends. SetupSpineAnimation waits for the template from GetPrefab, takes a free copy of
 * that kind or creates one, marks who borrows it and hangs it in the container. Park later moves
 * it into an inactive container of the controller, ready for the next request. Lent and parked
 * copies stand in one list, which Trim shortens by destroying free ones.
 */
using Game.UI.Presets;
using Platform;

namespace Game.UI;

/// <summary>Lends the moving pictures that stand behind offers, and keeps a few of those that come back.</summary>
public sealed class SpineAnimationController : Controller
{
    /// <summary>
    /// Counts lent and parked copies together. Lent ones are not destroyed for it, so the list can
    /// be longer.
    /// </summary>
    public const int CacheItemCount = 10;

    sealed class SpineInstanceData(SceneObject instance, SpineAnimation kind)
    {
        public SceneObject Instance => instance;
        public SpineAnimation Kind => kind;
        public Lifetime? Borrower;
        /// <summary>
        /// Free without a borrower, and again once the borrower's lifetime has ended; nothing has
        /// to reset the field.
        /// </summary>
        public bool IsFree => Borrower is not { IsTerminated: false };
    }

    [Inject] readonly SpineAnimationPrefabPreset spineAnimationPreset = null!;

    /// <summary>
    /// Holds the tasks, not their results, so requests that come during a load wait for that same
    /// load.
    /// </summary>
    readonly Dictionary<SpineAnimation, Task<SceneObject?>> templates = [];
    readonly CancellationTokenSource loads = new();

    /// <summary>The oldest first.</summary>
    readonly List<SpineInstanceData> instances = [];

    SceneObject pooledItemContainer = null!;

    /// <summary>Puts an animation into the container for a lifetime, as soon as its template is there.</summary>
    public async void SetupSpineAnimation(Lifetime lifetime, SpineAnimation kind, Transform container)
    {
        if (lifetime.IsTerminated)
            return;

        var template = await GetPrefab(kind);
        // During the wait the borrower may have ended, the controller been disposed or the
        // container been destroyed.
        if (lifetime.IsTerminated || Lifetime.IsTerminated || container.Live() == null)
            return;
        if (template == null)
        {
            Log.Write(LogType.Error, $"Error: Not assigned prefab in preset {nameof(SpineAnimationPrefabPreset)}. Trying to get spine prefab kind: {kind}");
            return;
        }

        // Dead copies go first, so that none is lent again or counted by Trim.
        instances.RemoveAll(record => record.Instance.Live() == null);
        var lent = instances.Find(record => record.Kind == kind && record.IsFree);
        if (lent == null)
            instances.Add(lent = new(Scene.Create(template), kind));
        // Must come before Trim, which could otherwise destroy this copy as a free one.
        lent.Borrower = lifetime;
        Trim();
        lifetime.AddAction(() => Park(lent.Instance));

        var placed = lent.Instance.Transform;
        placed.SetParent(container, keepWorld: false);
        // A reused copy gets back the template's own placing, whatever its last borrower did to
        // it.
        placed.LocalPosition = template.Transform.LocalPosition;
        placed.LocalRotation = template.Transform.LocalRotation;
        placed.LocalScale = template.Transform.LocalScale;
        lent.Instance.Active = true;
    }

    /// <summary>Loaded once, also when there is none.</summary>
    public Task<SceneObject?> GetPrefab(SpineAnimation kind) =>
        templates.TryGetValue(kind, out var load) ? load : templates[kind] = spineAnimationPreset.GetSpinePrefab(kind, loads.Token);

    protected override void OnInitialize() => pooledItemContainer = new SceneObject("SpineAnimationPooledItems") { Active = false };

    protected override void OnDispose()
    {
        loads.Cancel();
        Scene.Destroy(pooledItemContainer);
    }

    void Park(SceneObject instance)
    {
        if (instance.Live() == null || pooledItemContainer.Live() == null)
            return;

        instance.Active = false;
        instance.Transform.SetParent(pooledItemContainer.Transform, keepWorld: false);
    }

    void Trim()
    {
        // With 12 copies of which 9 are lent, the two oldest free ones go and 10 stay; with 11
        // lent and none free, all 11 stay. Age is that of creation, since lending does not move a
        // record.
        while (instances.Count > CacheItemCount && instances.Find(record => record.IsFree) is { } oldest)
        {
            instances.Remove(oldest);
            Scene.Destroy(oldest.Instance);
        }
    }
}
