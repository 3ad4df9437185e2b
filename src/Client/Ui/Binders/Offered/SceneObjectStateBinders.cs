using Platform;

namespace Game.UI;

/// <summary>
/// Offered to templates: switches an object on and off after some seconds of real time. Each bind starts the wait anew, and the value is read at its end.
/// </summary>
public sealed class SceneObjectEnableBinderWithDelay : SceneObjectEnableBinder, IUpdate
{
    float? dueTime;

    public float Delay { get; init; }

    public override void Bind(bool init) => dueTime = Clock.RealNow + Delay;

    public void Update()
    {
        if (dueTime is not { } due || Clock.RealNow <= due)
            return;

        dueTime = null;
        Show(Value);
    }
}

/// <summary>Offered to templates: shows some objects for true, others for false.</summary>
public class SceneObjectsBooleanBinder : AValueBinder<bool>
{
    public SceneObject?[] True { get; init; } = [];
    public SceneObject?[] False { get; init; } = [];
    public bool DisableObjectsOnCreate { get; init; }

    protected override void Resolve()
    {
        if (DisableObjectsOnCreate)
            True.Concat(False).SetActive(false);
        base.Resolve();
    }

    protected override void Show(bool value)
    {
        True.SetActive(value);
        False.SetActive(!value);
    }
}

/// <summary>Offered to templates: shows one object for true, another for false.</summary>
public sealed class SceneObjectBooleanBinder : SceneObjectsBooleanBinder
{
    public new SceneObject? True { init => base.True = [value]; }
    public new SceneObject? False { init => base.False = [value]; }
}

/// <summary>Offered to templates: switches the renderers that an object and its active descendants had when the binder was made.</summary>
public sealed class SceneObjectRendererEnableBinder : AValueBinder<bool>
{
    readonly List<Renderer> renderers = [];

    public SceneObject? SceneObject { get; init; }
    public bool Revert { get; init; }
    public bool DisableObjectsOnCreate { get; init; }

    public override void Bind(bool init)
    {
        if (SceneObject.Live() != null)
            base.Bind(init);
    }

    protected override void Resolve()
    {
        if (SceneObject == null)
            return;

        SceneObject.GetAll(renderers, Find.Children);
        if (DisableObjectsOnCreate)
            Show(Revert);
        base.Resolve();
    }

    protected override void Show(bool value) => renderers.ForEach(renderer => renderer.Enabled = value != Revert);
}

/// <summary>Offered to templates: an object for each member of an enumeration.</summary>
public sealed class SceneObjectEnumBinder : AValueBinder<Enum>
{
    public (string EnumVal, SceneObject? TargetObject)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        StateObjects.Select(pair => pair.TargetObject).SetActive(false);
        StateObjects.For(value).SetActive(true);
    }
}

/// <summary>Offered to templates: some objects for each member of an enumeration.</summary>
public sealed class SceneObjectsEnumBinder : AValueBinder<Enum>
{
    public (string EnumVal, SceneObject?[] TargetObjects)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        StateObjects.SelectMany(pair => pair.TargetObjects).SetActive(false);
        StateObjects.For(value).SelectMany(objects => objects).SetActive(true);
    }
}

/// <summary>Offered to templates: shows only the object at the bound index; none when the index is outside the list.</summary>
public sealed class SceneObjectStateBinder : AValueBinder<int>
{
    public SceneObject?[] StateObjects { get; init; } = [];

    protected override void Show(int value)
    {
        StateObjects.SetActive(false);
        StateObjects.ElementAtOrDefault(value).Live()?.Active = true;
    }
}

/// <summary>Offered to templates: shows one object while the text is a certain one, another while it is not.</summary>
public sealed class SceneObjectStringBinder : AValueBinder<string?>
{
    public string? Comparison { get; init; }
    public SceneObject? Equal { get; init; }
    public SceneObject? NotEqual { get; init; }

    protected override void Show(string? value)
    {
        Equal.Live()?.Active = value == Comparison;
        NotEqual.Live()?.Active = value != Comparison;
    }
}

/// <summary>Offered to templates: an object for each text.</summary>
public sealed class StringEqualBinder : AValueBinder<string?>
{
    public (string Str, SceneObject Obj)[] Binds { get; init; } = [];

    // The match is switched on after every pair, since a later pair may hold the same object under another text.
    protected override void Show(string? value)
    {
        SceneObject? match = null;
        foreach (var (text, target) in Binds)
        {
            if (text == value)
                match = target;
            else
                target.Active = false;
            match?.Active = true;
        }
    }
}
