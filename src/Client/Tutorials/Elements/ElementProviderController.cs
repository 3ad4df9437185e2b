namespace Game.Tutorials;

/// <summary>The tagged controls that are on the screen.</summary>
public interface IElementProvider
{
    /// <summary>A copy, in the order of registration.</summary>
    Element[] Elements { get; }

    void Register(Lifetime lifetime, Element element);

    /// <summary>Calls the listener with the first element of the type, if there is one, and with each that comes from now on.</summary>
    void Subscribe(Lifetime lifetime, ElementType type, Action<Element> listener);

    /// <summary>The first of the type.</summary>
    Element? Get(ElementType type);

    Lifetime Lifetime { get; }
}

public sealed class ElementProviderController : Controller, IElementProvider
{
    readonly List<Element> elements = [];
    readonly Dictionary<ElementType, Signal<Element>> addedOfType = [];
    Signal<Element> added = null!, removed = null!;

    public ISignalSubsribe<Element> ElementAdded => added;
    public ISignalSubsribe<Element> ElementRemoved => removed;
    public Element[] Elements => [.. elements];

    public void Register(Lifetime lifetime, Element element)
    {
        if (Lifetime.IsTerminated)
            return;

        elements.Add(element);
        lifetime.AddAction(() =>
        {
            elements.Remove(element);
            removed.Fire(element);
        });
        addedOfType.GetValueOrDefault(element.Type)?.Fire(element);
        added.Fire(element);
    }

    public void Subscribe(Lifetime lifetime, ElementType type, Action<Element> listener)
    {
        if (Lifetime.IsTerminated || lifetime.IsTerminated)
            return;
        if (!addedOfType.TryGetValue(type, out var signal))
            addedOfType[type] = signal = new(Lifetime);
        signal.Subscribe(lifetime, listener);
        if (Get(type) is { } present)
            listener(present);
    }

    public Element? Get(ElementType type) => elements.Find(element => element.Type == type);

    protected override void OnPreinitialize()
    {
        added = new(Lifetime);
        removed = new(Lifetime);
    }
}

/// <summary>The latest element of each type. It is forgotten when any element of its type goes.</summary>
public sealed class ElementCache : Controller
{
    [Inject] readonly ElementProviderController provider = null!;

    readonly Dictionary<ElementType, Element> latest = [];

    public Element? this[ElementType type] => latest.GetValueOrDefault(type);

    protected override void OnInitialize()
    {
        provider.ElementAdded.Subscribe(Lifetime, element => latest[element.Type] = element);
        provider.ElementRemoved.Subscribe(Lifetime, element => latest.Remove(element.Type));
    }
}
