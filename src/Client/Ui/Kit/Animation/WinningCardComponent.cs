using Platform;

namespace Game.UI;

/// <summary>The prize card of a chest or a reward: its animator's clips tell when to describe the item, and when they are over.</summary>
public sealed class WinningCardComponent : Component
{
    Signal? finished, showDescription;

    public ISignalSubsribe FinishAnimWinningCard => finished!;
    public ISignalSubsribe OnShowDescription => showDescription!;

    public void Init(Lifetime lifetime)
    {
        finished = new(lifetime);
        showDescription = new(lifetime);
    }

    /// <summary>Plays a state from its start.</summary>
    public void PlayAnimation(int hashKey) => Object.Get<Animator>()!.Play(hashKey);

    public void FinishAnimPrizeCardEvent() => finished?.Fire();
    public void ShowDescription() => showDescription?.Fire();
}
