using System.Numerics;
using Game.Net;
using Game.Sessions;
using Game.UI.Base.Components;
using Game.Utils.ExtensionMethods;
using Game.Worlds;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;

namespace Game.UI;

/// <summary>
/// The session's gold, and a bag that shows for a moment to catch the other prizes of a wheel. Nothing flies while a window is open, nor
/// between a wheel and the one for an advert that follows it.
/// </summary>
public sealed class SessionRewardsDisplay : APropertyBindableBehaviour
{
    const float CountDelay = 1.2f, CountSeconds = 0.8f, PulseDelay = 1.6f, PulseSeconds = 0.25f, PulseScale = 1.25f;
    const float BagVisibleTime = 2, BagFadeSeconds = 0.3f;

    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionCoinController coins = null!;
    [Inject] readonly IUiControl uiControl = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly UIRoots uiRoots = null!;

    // Prizes that fly later. Behind a window, the first count of a kind is kept; between two wheels, the counts add up.
    readonly Dictionary<ParticleType, int> heldByWindow = [], heldByBlock = [];

    ParticlePathComponent flights = null!;
    UiRect coin = null!;
    Image bag = null!;
    Lifetime lifetime = null!;
    Motion? goldCount, coinPulse, bagMotion;
    bool isBlocked, isGoldHeld;

    public int Gold { get; private set => Change(ref field, value); }

    public void Init(Lifetime lifetime)
    {
        this.lifetime = lifetime;
        flights.Init(lifetime);
        Gold = coins.Coins;
        MakeBindReadyAndRebindAll();
        session.OnSessionStarted.Subscribe(lifetime, _ =>
        {
            goldCount?.Kill();
            Gold = coins.Coins;
        });
        session.OnGetWheelDescription.Subscribe(lifetime, (item, _) => GetWheelReward(item));
        coins.OnCoinsChange.Subscribe(lifetime, _ => UpdateGold());
        uiControl.OnBlockHudEffects.Subscribe(lifetime, blocked => isBlocked = blocked);
        uiControl.OnActiveWindowsChanged.Subscribe(lifetime, hasWindows =>
        {
            if (hasWindows)
                return;

            if (isGoldHeld)
                UpdateGold();
            Release(heldByWindow);
        });
    }

    protected override void Build(UiRect root)
    {
        var counter = root.AddPart("Gold").Anchor(Alignment.TopRight, -46, 52, 210, 64);
        var amount = counter.AddNumberPill("currency/gold", "", 0, 0, 210).Bind(() => Gold.ToCommaString());
        coin = (UiRect)amount.Transform.Parent!.Children[0];
        bag = counter.AddIcon("hud/bag", 150, 150, 110).Tinted(Colour.White.Fade(0));

        flights = root.Object.Add<ParticlePathComponent>().AddPath(ParticleType.Coin, "currency/gold", coin)
            .AddPath(ParticleType.Crystal, "currency/crystal", bag.Rect);
        for (var key = ParticleType.CommonKey; key <= ParticleType.MythicKey; key++)
            flights.AddPath(key, $"key/{(RaritySectorWheel)(key - ParticleType.CommonKey)}".ToLowerInvariant(), bag.Rect);
    }

    void UpdateGold()
    {
        isGoldHeld = false;

        // A session that ends forgets its gold, which shows here until the room is gone.
        if (session.IsTerminating)
            return;

        if (session.ChapterCategory is ChapterStepCategory.Boss or ChapterStepCategory.Angels or ChapterStepCategory.Roulette)
        {
            isGoldHeld = uiControl.HasOpenWindows;
            if (isGoldHeld || coins.Coins < 1)
                return;

            coinPulse?.Kill();
            coinPulse = Swell(coin, PulseSeconds).Delay(PulseDelay).ToLifetime(lifetime);
        }

        goldCount?.Kill();
        goldCount = Motions.Value(Gold, coins.Coins, CountSeconds, gold => Gold = gold).Delay(CountDelay).On(MotionClock.Real).ToLifetime(lifetime);
    }

    void GetWheelReward(RouletteItemDescription item)
    {
        ParticleType? kind = item.Type switch
        {
            RouletteItemType.Coin or RouletteItemType.CoinAndExp => ParticleType.Coin,
            RouletteItemType.Crystal => ParticleType.Crystal,
            >= RouletteItemType.CommonKey and <= RouletteItemType.MythicKey => ParticleType.CommonKey + (item.Type - RouletteItemType.CommonKey),
            _ => null,
        };
        if (kind is not { } type)
            return;

        if (isBlocked && rpcController.Connected)
        {
            heldByBlock[type] = heldByBlock.GetValueOrDefault(type) + item.Count;
            return;
        }

        Fly(type, item.Count);
        Release(heldByBlock);
    }

    void Release(Dictionary<ParticleType, int> held)
    {
        var released = held.ToList();
        held.Clear();
        foreach (var (type, count) in released)
            Fly(type, count);
    }

    void Fly(ParticleType type, int count)
    {
        if (uiControl.HasOpenWindows)
        {
            heldByWindow.TryAdd(type, count);
            return;
        }

        if (type != ParticleType.Coin)
            PlayBagAnimation();
        flights.CreateParticles(type is ParticleType.Coin or ParticleType.Crystal ? 1 : count, type, uiRoots.HUDs, needMove: true);
    }

    void PlayBagAnimation()
    {
        bagMotion?.Kill();
        bagMotion = Motions.Sequence()
            .Then(Motions.Fade(bag, 1, BagFadeSeconds))
            .Pause(BagVisibleTime / 2)
            .Then(Swell(bag.Rect, BagVisibleTime / 4))
            .Then(Motions.Fade(bag, 0, BagFadeSeconds))
            .On(MotionClock.Real).ToLifetime(lifetime);
    }

    static Motion? Swell(UiRect icon, float seconds)
    {
        icon.LocalScale = Vector3.One;
        return Motions.Scale(icon, PulseScale, seconds).Ease(Ease.Linear).Loops(2, backAndForth: true).On(MotionClock.Real);
    }
}
