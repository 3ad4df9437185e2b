using Platform;

namespace Game.UI;

/// <summary>Steps through a range of its own and shows what a function makes of the index.</summary>
public sealed class FunctionalSwitcherComponent : UISwitcherBase
{
    Func<int, string>? itemGetter;
    (int Min, int Max) range;

    [Bindable] public string? ContentText { get; private set => Change(ref field, value); }

    protected override (int Min, int Max) Range => range;

    public void Init(int minIndex, int maxIndex, Func<int, string> func)
    {
        range = (minIndex, maxIndex);
        SetData(func);
        Id = minIndex;
    }

    protected override void BuildContent(UiRect room) => room.AddText(() => ContentText, Theme.Number).Fill();
    protected override void OnUpdate() => ContentText = itemGetter?.Invoke(Id) ?? ContentText;
    protected override void OnSetFuncData(Func<int, string> func) => itemGetter = func;
}
