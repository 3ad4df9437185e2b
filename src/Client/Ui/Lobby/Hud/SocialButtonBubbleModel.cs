using Game.Worlds;

namespace Game.UI.Views;

/// <summary>Something that asks for attention again so many days after it was looked at.</summary>
public abstract class LastViewModel(int daysTillShowAgain) : WorldStatModel<long>
{
    public DateTime LastViewDate => Game.ToDate(Subscriber.Current);

    /// <summary>A date in the future comes from a wrong clock.</summary>
    public bool ShouldShow => (Today - LastViewDate).Duration().TotalDays >= daysTillShowAgain;

    protected virtual DateTime Today => Game.Today;

    public void SubscribeOnViewed(Lifetime lifetime, Action listener) => Subscriber.SubscribeOnChange(lifetime, _ => listener());

    public void MarkViewed() => Subscriber.Current = Game.ToTime(Today);

    protected override PersistenceValueSubscriber<long> GetSubscriber() => OwnValue(0);
}

/// <summary>When the links to the game's pages get a bubble.</summary>
public sealed class SocialButtonBubbleModel() : LastViewModel(daysTillShowAgain: 2);
