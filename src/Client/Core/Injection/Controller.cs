namespace Game.Core;

/// <summary>
/// A service or model that lives as long as its scope. It finds the others through members marked with
/// <see cref="InjectAttribute"/>, and starts in two steps.
/// </summary>
public abstract class Controller
{
    [field: Inject]
    public virtual Lifetime Lifetime { get; } = null!;

    /// <summary>All of the scope is there and filled: create signals, lists and stored values here.</summary>
    protected virtual void OnPreinitialize() { }

    /// <summary>All controllers of the scope are prepared: subscribe and send the first requests here.</summary>
    protected virtual void OnInitialize() { }

    /// <summary>The scope ends; what was registered on <see cref="Lifetime"/> since the start is already undone.</summary>
    protected virtual void OnDispose() { }

    public static class Initializer
    {
        public static void PreinitializeController(Controller controller)
        {
            controller.Lifetime.AddAction(controller.OnDispose);
            controller.OnPreinitialize();
        }

        public static void InitializeController(Controller controller) => controller.OnInitialize();
    }
}
