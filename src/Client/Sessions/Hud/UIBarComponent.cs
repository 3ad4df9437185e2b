using Platform;

namespace Game.UI.Components;

/// <summary>A bar of health. What was just lost stays white for a moment.</summary>
public class UIBarComponent : APropertyBindableBehaviour
{
    Signal<int>? onValueChange, onMaxValueChange;
    Signal? onInit;
    int current, max;

    public EButtonColor Color { get; init; } = EButtonColor.Red;

    public int Current
    {
        get => current;
        set
        {
            var difference = value - current;
            current = value;
            onValueChange?.Fire(difference);
        }
    }

    public int Max
    {
        get => max;
        set
        {
            max = value;
            Bar.Value = Share;
            onMaxValueChange?.Fire(value);
        }
    }

    /// <summary>The health up to which the bar reaches now, with its white part.</summary>
    public int GetCurrentSliderValue => (int)(MathF.Max(Bar.Filled.AnchorMax.X, Bar.Lost.AnchorMax.X) * max + 0.001f);

    /// <summary>Fires with the difference: below 0 for damage.</summary>
    public ISignalSubsribe<int> OnValueChange => onValueChange!;

    public ISignalSubsribe<int> OnMaxValueChange => onMaxValueChange!;

    /// <summary>Fires at the bar's first frame, if it was initialised before.</summary>
    public ISignalSubsribe OnInit => onInit!;

    protected Bar Bar { get; private set; } = null!;

    float Share => max > 0 ? (float)current / max : 0;

    public virtual void Init(Lifetime lifetime, int max, int current)
    {
        this.max = max;
        this.current = current;
        Bar.Value = Share;
        onValueChange = new(lifetime);
        onMaxValueChange = new(lifetime);
        onInit = new(lifetime);
        onValueChange.Subscribe(lifetime, _ => Bar.MoveTo(Share));
    }

    protected override void Build(UiRect root) => Bar = root.AddBar(Color.Material()).Fill();

    protected override void OnStart() => onInit?.Fire();
}
