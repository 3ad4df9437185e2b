namespace Platform;

/// <summary>Where a search looks besides the object itself. Inactive objects are skipped unless <see cref="Inactive"/> is given.</summary>
[Flags]
public enum Find { Own = 0, Children = 1, Parents = 2, Inactive = 4 }

/// <summary>A thing in the scene: a name, a place and the components that make it what it is.</summary>
public sealed class SceneObject : PlatformObject
{
    static readonly List<Component> changing = [];

    readonly List<Component> components = [];
    bool active = true, hasLeft;

    /// <summary>In the scene at once, unless a template function is running: what that makes stays outside until a copy is created.</summary>
    /// <param name="transform">A special kind of transform, such as a rectangle of the interface.</param>
    public SceneObject(string name, Transform? transform = null)
    {
        Name = name;
        Transform = transform ?? new Transform();
        Transform.Object = this;
        components.Add(Transform);
        if (Templates.IsBuilding)
            return;

        Scene.AddRoot(this);
        RefreshActivity();
    }

    public string Name { get; set; }

    public Transform Transform { get; }

    /// <summary>Cameras choose by this number what they show; <see cref="Scene.LayerOf"/> gives it for a name.</summary>
    public int Layer { get; set; }

    /// <summary>Its own switch; it takes effect only while all objects above are active.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value)
                return;

            active = value;
            RefreshActivity();
        }
    }

    public bool ActiveInScene { get; private set; }

    /// <summary>Changes whenever the object becomes inactive: what began before that must end.</summary>
    internal int Activity { get; private set; }

    /// <summary>It stands at the top of the scene.</summary>
    internal bool IsRoot;

    internal bool Survives;

    /// <summary>For templates: their name and how a copy is made.</summary>
    internal (string Name, Func<SceneObject> Build)? Builder;

    internal List<Component> Components => components;

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component whose fields are already set; it wakes inside this call when the object is active.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (component is Platform.Transform)
            throw new ArgumentException("A transform is given when the object is made.");
        if (component.Object != null)
            throw new ArgumentException($"{component} belongs to an object already.");

        component.Object = this;
        components.Add(component);
        component.Wake();
        component.Refresh();
        return component;
    }

    /// <summary>The first component of a kind (class or interface), depth first or upwards, beginning here; null when there is none.</summary>
    public T? Get<T>(Find where = Find.Own) where T : class
    {
        if (where == Find.Own)
            return Own<T>();

        var inactiveToo = where.HasFlag(Find.Inactive);
        var first = inactiveToo ? this : NearestActive;
        if (first == this && (where.HasFlag(Find.Children) ? Below<T>(inactiveToo) : Own<T>()) is { } below)
            return below;
        if (!where.HasFlag(Find.Parents))
            return null;

        for (var at = first; at != null; at = at.Transform.Parent?.Object)
            if (at.Own<T>() is { } above)
                return above;

        return null;
    }

    /// <summary>Fills the list with all components of a kind, in their order.</summary>
    public void GetAll<T>(List<T> into, Find where = Find.Own) where T : class
    {
        into.Clear();
        var inactiveToo = where.HasFlag(Find.Inactive) || where == Find.Own;
        var first = inactiveToo ? this : NearestActive;
        if (first == this && where.HasFlag(Find.Children))
            AddBelow(into, inactiveToo);
        else if (first == this)
            AddOwn(into);
        if (!where.HasFlag(Find.Parents))
            return;

        for (var at = first == this ? Transform.Parent : first?.Transform; at != null; at = at.Parent)
            at.Object.AddOwn(into);
    }

    /// <summary>Calls every method of that name, with one parameter or none, on the components. Without such a method, nothing happens.</summary>
    public void Send(string method, object? argument = null, bool descendants = false)
    {
        List<Component> receivers = [];
        GetAll(receivers, descendants ? Find.Children : Find.Own);
        foreach (var receiver in receivers)
            if (!receiver.Gone)
                Messages.Call(receiver, method, argument);
    }

    /// <summary>Keeps the object when another scene is loaded, with the whole tree that it stands in.</summary>
    public void Survive()
    {
        var top = this;
        while (top.Transform.Parent is { } parent)
            top = parent.Object;
        top.Survives = true;
    }

    public override string ToString() => Name;

    /// <summary>The first object from here upwards that is active itself and below active ones, in the scene or in a template.</summary>
    SceneObject? NearestActive
    {
        get
        {
            var nearest = this;
            for (var at = this; at != null; at = at.Transform.Parent?.Object)
                if (!at.active)
                    nearest = at.Transform.Parent?.Object;

            return nearest;
        }
    }

    T? Own<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.Gone)
                return found;

        return null;
    }

    void AddOwn<T>(List<T> into) where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.Gone)
                into.Add(found);
    }

    T? Below<T>(bool inactiveToo) where T : class
    {
        if (Own<T>() is { } own)
            return own;

        foreach (var child in Transform.Children)
            if ((inactiveToo || child.Object.active) && child.Object.Below<T>(inactiveToo) is { } found)
                return found;

        return null;
    }

    void AddBelow<T>(List<T> into, bool inactiveToo) where T : class
    {
        AddOwn(into);
        foreach (var child in Transform.Children)
            if (inactiveToo || child.Object.active)
                child.Object.AddBelow(into, inactiveToo);
    }

    /// <summary>
    /// Brings the subtree in line after a switch or a move. When it becomes active all its components wake, parents first in order of adding;
    /// then those that are still active are enabled in that order. The list serves as a stack, since hooks may switch other objects.
    /// </summary>
    internal void RefreshActivity()
    {
        var activeNow = active && (Transform.Parent is { } parent ? parent.Object.ActiveInScene : IsRoot);
        if (activeNow == ActiveInScene)
            return;

        var first = changing.Count;
        Spread(activeNow);
        var end = changing.Count;
        if (activeNow)
            for (var i = first; i < end; i++)
                changing[i].Wake();
        for (var i = first; i < end; i++)
            changing[i].Refresh();
        changing.RemoveRange(first, end - first);
    }

    void Spread(bool activeNow)
    {
        ActiveInScene = activeNow;
        if (!activeNow)
            Activity++;
        changing.AddRange(components);
        foreach (var child in Transform.Children)
            if (child.Object.active)
                child.Object.Spread(activeNow);
    }

    /// <summary>Takes the object out of the scene with all below it: first all are disabled, then all destroyed.</summary>
    internal void Leave()
    {
        if (hasLeft)
            return;

        hasLeft = true;
        active = false;
        RefreshActivity();

        List<Component> all = [];
        Collect(all);
        foreach (var component in all)
            component.Release();
        Transform.Detach();
    }

    void Collect(List<Component> all)
    {
        Gone = hasLeft = true;
        foreach (var component in components)
        {
            component.Gone = true;
            all.Add(component);
        }

        foreach (var child in Transform.Children)
            child.Object.Collect(all);
    }
}
