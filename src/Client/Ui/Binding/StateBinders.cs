using Platform;

namespace Game.UI;

/// <summary>One object for true, another for false.</summary>
public sealed class SceneObjectBooleanBinder : ABinder<bool>
{
    public SceneObject? True { get; init; }
    public SceneObject? False { get; init; }

    protected override void Show(bool value)
    {
        if (True.Live() is { } whenTrue) whenTrue.Active = value;
        if (False.Live() is { } whenFalse) whenFalse.Active = !value;
    }
}

/// <summary>Some objects for true, others for false.</summary>
public sealed class SceneObjectsBooleanBinder : ABinder<bool>
{
    public SceneObject[] True { get; init; } = [];
    public SceneObject[] False { get; init; } = [];

    protected override void Show(bool value)
    {
        foreach (var one in True)
            if (one.Live() != null) one.Active = value;
        foreach (var one in False)
            if (one.Live() != null) one.Active = !value;
    }
}

/// <summary>Switches an object on and off. It must not be the binder's own or one above it, or nothing could switch it on again.</summary>
public sealed class SceneObjectEnableBinder : ABinder<bool>
{
    public SceneObject? SceneObject { get; init; }
    public bool Revert { get; init; }

    protected override void Show(bool value)
    {
        if (SceneObject.Live() is { } live) live.Active = value != Revert;
    }
}

/// <summary>The same some seconds of real time later; the value counts that the view has then.</summary>
public sealed class SceneObjectEnableBinderWithDelay : ABinder, IUpdate
{
    Func<bool>? getter;
    float? due;

    public SceneObject? SceneObject { get; init; }
    public bool Revert { get; init; }
    public float Delay { get; init; }

    public override void Bind(bool init) => due = Clock.SinceStart + Delay;

    public void Update()
    {
        if (due == null || Clock.SinceStart <= due) return;

        due = null;
        if (SceneObject.Live() is { } live) live.Active = getter!() != Revert;
    }

    protected override void Resolve() => Init(ref getter);
}

/// <summary>Shows or hides all renderers of an object without switching it off.</summary>
public sealed class SceneObjectRendererEnableBinder : ABinder<bool>
{
    readonly List<Renderer> renderers = [];

    public SceneObject SceneObject { get; init; } = null!;
    public bool Revert { get; init; }

    protected override void Show(bool value)
    {
        if (renderers.Count == 0) SceneObject.GetAll(renderers, Find.Children);
        foreach (var renderer in renderers)
            if (renderer.Live() != null) renderer.Enabled = value != Revert;
    }
}

/// <summary>Objects for each member of an enumeration; all others are off.</summary>
public sealed class SceneObjectsEnumBinder : ABinder<Enum>
{
    public (string EnumVal, SceneObject[] TargetObjects)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var (_, objects) in StateObjects) SetActive(objects, false);
        foreach (var (name, objects) in StateObjects)
            if (name == value.ToString()) SetActive(objects, true);
    }

    static void SetActive(SceneObject[] objects, bool active)
    {
        foreach (var one in objects)
            if (one.Live() != null) one.Active = active;
    }
}

/// <summary>The object with the number of the value; all others are off.</summary>
public sealed class SceneObjectStateBinder : ABinder<int>
{
    public SceneObject[] StateObjects { get; init; } = [];

    protected override void Show(int value)
    {
        for (var i = 0; i < StateObjects.Length; i++)
            if (StateObjects[i].Live() != null && i != value) StateObjects[i].Active = false;
        if (value >= 0 && value < StateObjects.Length && StateObjects[value].Live() is { } shown) shown.Active = true;
    }
}

/// <summary>One object when the value is a certain text, another when it is not.</summary>
public sealed class SceneObjectStringBinder : ABinder<string?>
{
    public string? Comparison { get; init; }
    public SceneObject? EqualsObject { get; init; }
    public SceneObject? NotEquals { get; init; }

    protected override void Show(string? value)
    {
        if (EqualsObject.Live() is { } equal) equal.Active = value == Comparison;
        if (NotEquals.Live() is { } other) other.Active = value != Comparison;
    }
}

/// <summary>Some components for true, others for false.</summary>
public sealed class BehaviourEnabledBooleanBinder : ABinder<bool>
{
    public Component[] True { get; init; } = [];
    public Component[] False { get; init; } = [];

    protected override void Show(bool value)
    {
        foreach (var component in True) component.Enabled = value;
        foreach (var component in False) component.Enabled = !value;
    }
}

/// <summary>Whether a button or another control can be used.</summary>
public sealed class InteractableEnableBinder : ABinder<bool>
{
    Selectable? selectable;

    public Selectable? Selectable { get => selectable; init => selectable = value; }
    public bool Revert { get; init; }

    protected override void Show(bool value) => Own(ref selectable).Interactable = value != Revert;
}

/// <summary>A tap on a button runs the view's action. What the template has wired stays.</summary>
public sealed class ButtonActionBinder : ABinder<Action>
{
    Button? button;

    public Button? Button { get => button; init => button = value; }

    protected override void Show(Action value)
    {
        Own(ref button).Clicked.Clear();
        button!.Clicked.Add(value);
    }
}
