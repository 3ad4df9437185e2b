namespace Platform;

public class Button : Selectable, IClicked
{
    public UiEvent Clicked { get; } = new();

    /// <summary>The second click of a double click does nothing, since it would undo the first.</summary>
    public bool IgnoresDoubleClicks { get; set; }

    public virtual void OnClicked(PointerInfo pointer)
    {
        if (CanBeUsed && !(IgnoresDoubleClicks && pointer.Clicks > 1))
            Clicked.Raise();
    }
}
