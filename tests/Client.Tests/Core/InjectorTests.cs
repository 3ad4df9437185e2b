using Game.Core;

namespace Client.Tests.Core;

public class InjectorTests
{
    interface IEngine;

    class Engine : IEngine;

    sealed class Turbo : Engine;

    class Car
    {
        [Inject] readonly Engine engine = null!;
        public Engine Engine => engine;
    }

    sealed class Van : Car
    {
        [Inject] public IEngine? Spare { get; set; }
        [Inject] Game.Core.Injection.Lazy<Turbo> turbo = null!;
        [Inject] public string Name = "unchanged";
        public Turbo? Turbo => turbo.Value;
    }

    sealed class Garage(Engine engine, int size = 3)
    {
        public (Engine, int) Parts => (engine, size);
    }

    [Fact]
    public void Services_are_found_only_under_their_keys_nearest_scope_first()
    {
        var root = new Injector();
        var scope = new Injector(root);
        Engine turbo = new Turbo();
        root.ToValue(turbo);
        Assert.Same(turbo, scope.Resolve<Turbo>());
        Assert.Null(scope.Resolve<Engine>());
        Assert.Same(scope, scope.Resolve<IInjector>());
        Assert.Null(scope.Resolve<IResolve>());

        root.ToValue<IEngine>(turbo);
        var own = new Engine();
        scope.ToValue<IEngine>(own);
        Assert.Same(own, scope.Resolve<IEngine>());
        Assert.Same(turbo, root.Resolve<IEngine>());
    }

    [Fact]
    public void Marked_members_are_filled_also_private_ones_of_base_classes()
    {
        var injector = new Injector();
        var (engine, turbo, van) = (new Engine(), new Turbo(), new Van());
        injector.ToValue(engine);
        injector.ToValue(turbo);
        injector.Inject(van);

        Assert.Same(engine, van.Engine);
        Assert.Same(turbo, van.Turbo);
        Assert.Null(van.Spare);
        Assert.Equal("unchanged", van.Name);
    }

    [Fact]
    public void Objects_can_be_built_from_services()
    {
        var injector = new Injector();
        injector.ToFactory<Garage>();
        var error = Assert.Throws<InvalidOperationException>(() => injector.Resolve<Garage>());
        Assert.Contains("method: .ctor, parameter: 1", error.Message);

        injector.ToSingleton<IEngine, Engine>(oneInstance: true, registerImpl: true);
        Assert.Same(injector.Resolve<IEngine>(), injector.Resolve<Engine>());
        Assert.Equal((injector.Resolve<Engine>()!, 3), injector.Resolve<Garage>()!.Parts);
        Assert.Throws<ArgumentException>(injector.ToFactory<IEngine>);
    }

    sealed class Part(string name, List<string> log) : Controller
    {
        [Inject] readonly Engine? engine = null;
        public Action? Prepared;

        protected override void OnPreinitialize()
        {
            log.Add($"{name}{(engine == null ? "?" : "")} prepared");
            Prepared?.Invoke();
        }

        protected override void OnInitialize() => log.Add($"{name} started");
        protected override void OnDispose() => log.Add($"{name} ended");
    }

    sealed class List(Lifetime lifetime, params Binding[] bindings) : IControllersCollection
    {
        public Lifetime Lifetime => lifetime;
        public IEnumerable<Binding> Bindings() => [new Binding(lifetime), new Binding(this), .. bindings];
    }

    [Fact]
    public void A_scope_starts_in_four_passes_and_ends_backwards()
    {
        var log = new List<string>();
        var scope = Lifetime.Eternal.DefineNested();
        var nested = new List(scope.Lifetime, new Binding(new Part("b", log)), new Binding<IEngine>(new Engine()));
        ControllersInitializer.Initialize(
            new List(scope.Lifetime, new Binding(new Part("a", log)), new Binding(nested), new Binding(new Part("c", log))), new Injector());
        scope.Terminate();

        Assert.Equal(["a prepared", "b prepared", "c prepared", "a started", "b started", "c started", "c ended", "b ended", "a ended"], log);
    }

    [Fact]
    public void A_scope_that_ends_while_it_starts_goes_no_further()
    {
        var log = new List<string>();
        var scope = Lifetime.Eternal.DefineNested();
        ControllersInitializer.Initialize(
            new List(scope.Lifetime, new Binding(new Engine()), new Binding(new Part("a", log) { Prepared = scope.Terminate }),
                new Binding(new Part("b", log))),
            new Injector());

        Assert.Equal(["a prepared", "a ended"], log);
    }
}
