using Platform;

namespace Game.UI;

/// <summary>Offered to templates: watches a number of the view and has another binder read its value again when it changes.</summary>
public sealed class Int32BinderRebindBinder : AValueBinder<int>, IUpdate
{
    int last;

    public ABinder Binder { get; init; } = null!;

    public void Update() => Bind(false);

    protected override void Show(int value)
    {
        if (value == last)
            return;

        last = value;
        Binder.SafeBind(false);
    }
}
