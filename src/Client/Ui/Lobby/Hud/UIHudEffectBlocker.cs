namespace Game.UI;

/// <summary>Holds back the counting and flying effects of the top bar while rewards or the profile are applied. Blocks are not counted.</summary>
public sealed class UIHudEffectBlocker : Controller
{
    Signal<bool> onBlock = null!, onPause = null!;

    public bool IsBlocked { get; private set; }

    /// <summary>True at each <see cref="Block"/>, false at each <see cref="Release"/>.</summary>
    public ISignalSubsribe<bool> OnBlock => onBlock;

    public ISignalSubsribe<bool> OnPause => onPause;

    public void Block() => SetBlocked(true);
    public void Release() => SetBlocked(false);
    public void Pause(bool state) => onPause.Fire(state);

    protected override void OnPreinitialize()
    {
        onBlock = new(Lifetime);
        onPause = new(Lifetime);
    }

    void SetBlocked(bool blocked)
    {
        IsBlocked = blocked;
        onBlock.Fire(blocked);
    }
}
