/*
 * Checks that restarting a scope of controllers leaves neither objects nor references behind. The
 * test builds one stage, one outer lifetime and one signal that outlive the rounds, and Run
 * builds, uses and ends a fresh scope inside them in each round. Run hands back nothing but weak
 * references, which the test counts after a forced collection, so strong references to the
 * controllers must stay inside Run's frame.
 */
using System.Runtime.CompilerServices;
using Game.Core;
using Platform;

namespace Client.Tests.Core;

public class RestartTests : Trial
{
    const int Controllers = 100, Restarts = 50;

    /// <summary>Uses everything that a lifetime has to clean up.</summary>
    sealed class Busy(Component stage, Signal news) : Controller
    {
        [Inject] readonly PersistenceController storage = null!;
        [Inject] readonly Busy? neighbour = null;

        /// <summary>
        /// Both the stored value and the signal raise this count. The stored value stays at its
        /// default 1, so the expected total of 1 comes from the first Fire alone.
        /// </summary>
        public int Heard;
        public Routine? Work;

        protected override void OnPreinitialize() =>
            new PersistenceValueSubscriber<int>(Lifetime, storage[nameof(Busy)]["value"], 1).SubscribeOnChange(Lifetime, _ => Heard++);

        protected override void OnInitialize()
        {
            Assert.NotNull(neighbour);
            news.Subscribe(Lifetime, () => Heard++);
            Work = new CoroutineProvider(stage).StartCoroutine(Steps(), Lifetime);
            var thing = new SceneObject("thing");
            Lifetime.AddAction(() => Scene.Destroy(thing));
            Motions.Move(thing.Transform, default, 100).ToLifetime(Lifetime);
        }

        static IEnumerator<Wait> Steps()
        {
            while (true)
                yield return Wait.Frame;
        }
    }

    sealed class List(Lifetime lifetime, Busy[] all) : IControllersCollection
    {
        public Lifetime Lifetime => lifetime;
        public IEnumerable<Binding> Bindings() => [new(lifetime), new(new PersistenceController()), .. all.Select(one => new Binding(one))];
    }

    [Fact]
    public void A_scope_of_100_controllers_restarts_50_times_and_leaves_nothing()
    {
        var stage = new SceneObject("stage").Add<SignalComponent>();
        var outer = Lifetime.Eternal.DefineNested();
        var news = new Signal(outer.Lifetime);
        var left = new List<WeakReference>();
        for (var i = 0; i < Restarts; i++)
            Run(stage, outer.Lifetime, news, left);

        Frames(2);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal(Restarts * Controllers, left.Count);
        Assert.Equal(0, left.Count(reference => reference.IsAlive));
        Assert.Equal([stage.Object], Scene.Roots);
        // Keeps the signal reachable until here, so a handler left in it would hold its controller
        // alive and fail the count above.
        GC.KeepAlive(news);
    }

    /// <summary>
    /// If Run were inlined, its array or scope could linger in the test's frame and keep
    /// controllers alive through the collection.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static void Run(Component stage, Lifetime outer, Signal news, List<WeakReference> left)
    {
        var scope = outer.DefineNested();
        var all = Enumerable.Range(0, Controllers).Select(_ => new Busy(stage, news)).ToArray();
        ControllersInitializer.Initialize(new List(scope.Lifetime, all), new Injector());
        news.Fire();
        Frames(1);
        // Each controller adds one root object and the stage is one more: 100 + 1 = 101.
        Assert.Equal(Controllers + 1, Scene.Roots.Count);

        scope.Terminate();
        news.Fire();
        Assert.All(all, one => Assert.Equal((1, true), (one.Heard, one.Work!.IsDone)));
        left.AddRange(all.Select(one => new WeakReference(one)));
    }
}
