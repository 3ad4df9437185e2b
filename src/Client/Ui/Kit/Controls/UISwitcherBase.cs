using Platform;

namespace Game.UI;

/// <summary>Two arrows round a value: they step an index through a range, and repeat while one is held.</summary>
public abstract class UISwitcherBase : APropertyBindableBehaviour
{
    const float ArrowSize = 96;
    const float RepeatAfter = 0.5f, FastAfter = 1.5f, SlowInterval = 0.2f, FastInterval = 0.1f;

    readonly UiEvent<int> onValueChange = new();
    int counter;
    bool isHeld;

    /// <summary>Stepping past an end goes to the other one.</summary>
    public bool IsLoop { get; set; }

    /// <summary>Setting it always refreshes the view, but only a new value is reported.</summary>
    public int Id
    {
        get => counter;
        set
        {
            if (value != counter)
            {
                counter = value;
                onValueChange.Raise(value);
            }

            UpdateView();
        }
    }

    [Bindable] public bool HideLeftButton { get; private set => Change(ref field, value); }
    [Bindable] public bool HideRightButton { get; private set => Change(ref field, value); }

    protected int MinIndex { get; private set; }
    protected int MaxIndex { get; private set; }

    /// <summary>Where the arrows lead.</summary>
    protected virtual (int Min, int Max) Range => (MinIndex, MaxIndex);

    public void Init(int min, int max)
    {
        MinIndex = min;
        MaxIndex = max;
    }

    public void SetData(Func<int, string> func)
    {
        OnSetFuncData(func);
        UpdateView();
        MakeBindReadyAndRebindAll();
    }

    public void SetData<T>(List<T> list)
    {
        MaxIndex = list.Count - 1;
        OnSetListData(list);
        UpdateView();
        MakeBindReadyAndRebindAll();
    }

    public void SubscribeOnValueChange(Action<int> listener) => onValueChange.Add(listener);

    public void ClickNext()
    {
        if (counter < Range.Max)
            Id = counter + 1;
        else if (IsLoop)
            Id = Range.Min;
    }

    public void ClickPrevious()
    {
        if (counter > Range.Min)
            Id = counter - 1;
        else if (IsLoop)
            Id = Range.Max;
    }

    public void HoldNext() => Hold(ClickNext);
    public void HoldPrevious() => Hold(ClickPrevious);

    public void StopHolding()
    {
        isHeld = false;
        StopRoutines();
    }

    protected virtual void OnSetListData<T>(List<T> list) { }
    protected virtual void OnSetFuncData(Func<int, string> func) { }

    /// <summary>Shows the value at <see cref="Id"/>.</summary>
    protected abstract void OnUpdate();

    /// <summary>Adds what shows the value, in the room between the arrows.</summary>
    protected abstract void BuildContent(UiRect room);

    protected override void Build(UiRect root)
    {
        root.DefaultSize(520, ArrowSize);
        BuildContent(root.AddPicture("bar/pill").Fill(ArrowSize / 2, 8, ArrowSize / 2, 12).Rect.AddPart("Value").Fill(ArrowSize / 2 + 8, 0, ArrowSize / 2 + 8));
        AddArrow(root, "glyph/chevronLeft", Alignment.Left, ClickPrevious, HoldPrevious).ShowIf(() => !HideLeftButton);
        AddArrow(root, "glyph/chevronRight", Alignment.Right, ClickNext, HoldNext).ShowIf(() => !HideRightButton);
    }

    protected override void OnDisabled() => StopHolding();
    protected override void OnDestroyed() => onValueChange.Clear();

    Button AddArrow(UiRect root, string icon, Alignment side, Action click, Action hold)
    {
        var arrow = root.AddIconButton(EButtonColor.Blue, icon, click).Anchor(side, 0, 0, ArrowSize, ArrowSize);
        var pointer = arrow.Object.Add<PointerEvents>();
        pointer.Pressed.Wire(_ => hold());
        pointer.Released.Wire(_ => StopHolding());
        return arrow;
    }

    void UpdateView()
    {
        HideRightButton = !IsLoop && counter >= Range.Max;
        HideLeftButton = !IsLoop && counter == Range.Min;
        if (HideLeftButton || HideRightButton)
            isHeld = false;
        OnUpdate();
    }

    void Hold(Action step)
    {
        if (isHeld)
            return;

        StopRoutines();
        isHeld = true;
        StartRoutine(Repeat(step));
    }

    IEnumerator<Wait> Repeat(Action step)
    {
        for (float held = 0, sinceStep = 0; isHeld;)
        {
            held += Clock.RealFrameTime;
            if (held >= RepeatAfter)
                sinceStep += Clock.RealFrameTime;
            if (sinceStep > (held < FastAfter ? SlowInterval : FastInterval))
            {
                sinceStep = 0;
                step();
            }

            yield return Wait.Frame;
        }
    }
}
