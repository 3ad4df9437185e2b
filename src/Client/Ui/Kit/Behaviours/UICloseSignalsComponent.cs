using Platform;

namespace Game.UI;

/// <summary>Turns the back and close buttons of a view into signals. Disabled, it leaves them without effect.</summary>
public sealed class UICloseSignalsComponent : Component
{
    Signal? onBackClick, onCloseClick;

    public void SubscribeOnBackClick(Lifetime lifetime, Action action) => (onBackClick ??= new(lifetime)).Subscribe(lifetime, action);
    public void SubscribeCloseClick(Lifetime lifetime, Action action) => (onCloseClick ??= new(lifetime)).Subscribe(lifetime, action);

    public void OnBackClick()
    {
        if (Enabled)
            onBackClick?.Fire();
    }

    public void OnCloseClick()
    {
        if (Enabled)
            onCloseClick?.Fire();
    }
}
