namespace Game.UI;

/// <summary>A piece that shows one value, and can therefore be bound: <c>button.Bind(() => Price)</c>.</summary>
public interface IValueView<in TValue>
{
    void Show(TValue value);
}
