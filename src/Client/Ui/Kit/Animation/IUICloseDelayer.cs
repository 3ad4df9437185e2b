namespace Game.UI;

/// <summary>Plays how a view opens and closes.</summary>
public interface IUICloseDelayer
{
    void Init(Lifetime lifetime);
    void BeginClose(Lifetime lifetime, Action onComplete);
    ISignalSubsribe OnOpenComplete { get; }
}
