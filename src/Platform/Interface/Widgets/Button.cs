namespace Platform;

public class Button : Selectable, IClicked
{
    public UiEvent Clicked { get; } = new();

    public virtual void OnClicked(PointerInfo pointer)
    {
        if (CanBeUsed)
            Clicked.Raise();
    }
}
