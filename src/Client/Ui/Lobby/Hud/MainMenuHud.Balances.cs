using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Platform;

namespace Game.UI.Views;

// What is won flies to its counter, which then counts up; what is spent sinks from it at once. While a window lies above the bar, gains are
// parked, and shown when a window has closed.
public sealed partial class MainMenuHud
{
    const int MaxParticleCount = 20, IconsInBurst = 7;

    [Inject] readonly UIHudEffectBlocker blocker = null!;
    [Inject] readonly UIOpenWindowsHandler windows = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly UIRoots roots = null!;
    [Inject] readonly GameSessionController session = null!;

    /// <summary>At most one for each balance; it reads the balance when it runs.</summary>
    readonly Dictionary<ValueSubscriber<int>, Action> parked = [];

    bool isPaused;

    void FollowBalances()
    {
        session.SessionKilled = session.IsNewGame;
        ShowBalances();

        // The bar counts up the last battle's crystals when the result has closed, so it begins with the number before them.
        // Until they are paid, the last change may be the price of a revival instead.
        if (NeedToShowPlus && session.LastResult is { Crystal: > 0 } && user.Crystal > user.Crystal.Prev)
        {
            Crystals.Show(user.Crystal.Prev);
            parked[user.Crystal] = OnCrystalsChanged;
        }

        Follow(user.Gold, OnGoldChanged);
        Follow(user.Crystal, OnCrystalsChanged);
        Follow(user.Energy, OnEnergyChanged, parksLosses: true);
        Follow(user.Experience, OnExperienceChanged);
        foreach (var (index, keys) in user.Keys.Index())
            Follow(keys, () => OnKeysChanged(keys, ParticleType.CommonKey + index));
        user.Energy.SubscribeOnChange(Lifetime, _ => RebindAll());
        user.Experience.SubscribeOnChange(Lifetime, _ => ShowExperience());

        windows.OnClose.Subscribe(Lifetime, Replay);
        preloader.OnPreloaderChanged.Subscribe(Lifetime, _ => Replay());
        blocker.OnPause.Subscribe(Lifetime, pause =>
        {
            isPaused = pause;

            // If a window is still to come, all effects wait until it has closed.
            if (!pause && uiController.History.TrueForAll(item => item.HaveView))
                Replay();
        });
        blocker.OnBlock.Subscribe(Lifetime, isBlocked =>
        {
            if (!isBlocked)
                ShowBalances();
        });
    }

    void Follow(ValueSubscriber<int> balance, Action show, bool parksLosses = false) => balance.SubscribeOnChange(Lifetime, _ =>
    {
        if (blocker.IsBlocked)
            return;

        // Gold that a session has won does not show before its result. One that was interrupted has won none yet.
        var mustWait = !uiController.UIEffectsReady || balance == user.Gold && session is { SessionKilled: false, IsNewGame: true };
        if (isPaused || mustWait && (parksLosses || balance.Current > balance.Prev))
            parked[balance] = show;
        else
            show();
    });

    void Replay()
    {
        if (isPaused || blocker.IsBlocked || !uiController.UIEffectsReady)
            return;

        // The next window of the queue has no view yet, and would hide the bar in a moment.
        if (uiController.History.Exists(item => item.Info.Root == roots.Windows))
            return;

        var waiting = parked.Values.ToList();
        parked.Clear();
        foreach (var show in waiting)
            show();
    }

    void ShowBalances()
    {
        Gold.Show(user.Gold);
        Crystals.Show(user.Crystal);
        Energy.Show(user.Energy);
        ShowExperience();
    }

    void OnGoldChanged()
    {
        if (Change(Gold, user.Gold, ParticleType.Coin, 1.6f))
            UiSound.Play(AudioId.RewardCoins);
    }

    void OnCrystalsChanged() => Change(Crystals, user.Crystal, ParticleType.Crystal, 1.5f);

    void OnEnergyChanged()
    {
        var gain = Math.Min(user.Energy - StartOf(Energy, user.Energy), MaxParticleCount);
        if (gain == 1)
            Energy.Show(user.Energy);
        else
            Change(Energy, user.Energy, ParticleType.Energy, 1.2f, gain);
    }

    void OnExperienceChanged()
    {
        if (user.Experience.Current > user.Experience.Prev)
            Particles.CreateParticles(IconsInBurst, ParticleType.Xp, roots.HUDs, needMove: true);
    }

    void OnKeysChanged(ValueSubscriber<int> keys, ParticleType type)
    {
        if (keys.Current <= keys.Prev || !Object.ActiveInScene)
            return;

        // A window of the menu covers the dock.
        var menu = roots.MenuWindows.Children.Count == 0 ? uiConfig.MainMenu.View : null;
        (menu?.Particles ?? Particles).CreateParticles(1, type, roots.HUDs, needMove: true);
        if (menu == null)
            HudCounter.Pulse(star, 1.3f);
    }

    /// <summary>True for a gain.</summary>
    bool Change(HudCounter counter, ValueSubscriber<int> balance, ParticleType type, float pulseDelay, int? icons = null)
    {
        var from = StartOf(counter, balance);
        if (balance <= from)
        {
            if (balance < from)
                HudItemEffectComponent.SetText(from - balance, (UiRect)counter.Transform);
            counter.Show(balance);
            return false;
        }

        Particles.CreateParticles(icons ?? Math.Min(balance - from, IconsInBurst), type, roots.HUDs, needMove: true);
        HudCounter.Pulse(counter.Icon, pulseDelay, icons ?? 0);
        counter.CountUp(from, balance);
        return true;
    }

    /// <summary>
    /// The amount from which the counter counts: the one that it shows. If it shows the new balance already, a result has announced its gain once
    /// more, and the counter counts that gain again.
    /// </summary>
    static int StartOf(HudCounter counter, ValueSubscriber<int> balance) => counter.Amount != balance ? counter.Amount : Math.Min(balance.Prev, balance);
}
