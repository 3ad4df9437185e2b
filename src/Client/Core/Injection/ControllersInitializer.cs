namespace Game.Core;

/// <summary>Starts a scope in four passes over all of its objects: register, fill, prepare, start.</summary>
public static class ControllersInitializer
{
    public static void Initialize(IControllersCollection collection, IInjector injector)
    {
        var bindings = CollectBindings(collection);

        foreach (var binding in bindings)
        {
            injector.ToValue(binding.Implementation);
            if (binding.Interface != binding.Implementation.GetType())
                injector.ToValue(binding.Interface, binding.Implementation);
        }

        foreach (var binding in bindings)
            injector.Inject(binding.Implementation);

        foreach (var binding in bindings)
        {
            if (collection.Lifetime.IsTerminated)
                return;
            if (binding.Implementation is Controller controller)
                Controller.Initializer.PreinitializeController(controller);
        }

        foreach (var binding in bindings)
        {
            if (collection.Lifetime.IsTerminated)
                return;
            if (binding.Implementation is Controller controller)
                Controller.Initializer.InitializeController(controller);
        }
    }

    /// <summary>The objects of a scope with those of its nested lists.</summary>
    public static List<Binding> CollectBindings(IControllersCollection collection)
    {
        var all = new List<Binding>();
        foreach (var binding in collection.Bindings())
        {
            all.Add(binding);
            if (binding.Implementation is IControllersCollection nested && !ReferenceEquals(nested, collection))
                all.AddRange(CollectBindings(nested));
        }

        return all;
    }
}
