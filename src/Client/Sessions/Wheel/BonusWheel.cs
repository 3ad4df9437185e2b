using System.Numerics;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;
using static Game.UI.Views.WheelInLocationWindow;

namespace Game.UI;

/// <summary>The wheel itself. Its winner is known before it turns; it only has to come to rest with that sector under the arrow.</summary>
public sealed class BonusWheel : APropertyBindableBehaviour, IUpdate
{
    public const int SectorCount = 8;
    public const float Radius = 420, Size = 960;

    const float SectorAngle = 360f / SectorCount, FullTurns = 7 * 360, LargestOffset = 15;
    const float AppearSeconds = 0.5f, ArrowKick = 26;

    readonly List<SectorInWheel> sectors = [];
    UiRect arrow = null!, lamps = null!;
    BonusWheelRotator rotator = null!;
    Lifetime lifetime = null!;
    Action<RouletteItemData> onComplete = null!;

    public bool IsRotate => rotator.IsRunning;

    /// <summary>The sector that the arrow points at.</summary>
    public SectorInWheel UnderArrow => sectors[(int)MathF.Round(-rotator.Angle / SectorAngle) % SectorCount];

    /// <param name="items">With fewer than the wheel has sectors, they show more than once.</param>
    public void Init(Lifetime lifetime, List<RouletteItemData> items, RouletteItemDescription won, Action<RouletteItemData> onComplete)
    {
        this.lifetime = lifetime;
        this.onComplete = onComplete;
        for (var i = 0; i < SectorCount; i++)
        {
            sectors[i].Init(items[i % items.Count], i < items.Count && items[i].Description == won);
            var prize = sectors[i].PrizeTransform;
            var place = prize.Anchored;
            prize.Anchored = place with { Y = -Radius };
            Motions.MoveAnchored(prize, place, AppearSeconds).Ease(Ease.OutCubic).On(MotionClock.Real);
        }

        Transform.LocalScale = new Vector3(0.45f);
        Motions.Scale(Transform, 1, AppearSeconds).Ease(Ease.InOutBack).On(MotionClock.Real);
    }

    /// <param name="seconds">For the seven full turns; the way to the winner comes on top.</param>
    public void Rotate(float seconds)
    {
        var winner = sectors.FindIndex(sector => sector.WinningSector);
        var angle = FullTurns + winner * SectorAngle - LargestOffset * Random.Shared.NextSingle();
        rotator.Start(-angle, seconds / FullTurns * angle, ShowWinSector, () => Complete(sectors[winner].Item));
        UiSound.Play(AudioId.Spin);
        UiSound.Play(AudioId.SpinNew);
    }

    public void Update()
    {
        // The lamps run round, and the arrow is pushed aside by the peg between two sectors.
        lamps.LocalEuler = new(0, 0, (int)(Clock.RealNow * (IsRotate ? 8 : 2)) % 2 * SectorAngle / 2);
        var sincePeg = (-rotator.Angle / SectorAngle + 0.5f) % 1;
        arrow.LocalEuler = new(0, 0, IsRotate ? ArrowKick * MathF.Max(0, 1 - sincePeg * 6) : 0);
    }

    protected override void Build(UiRect root)
    {
        const float middle = Size / 2;
        root.AddPicture("wheel/stand").Place(middle - 290, Size - 190, 580, 260);
        root.AddPicture("wheel/back").Fill();
        var disc = root.AddPart("Disc").CentreAt(middle, middle, 2 * Radius);
        rotator = disc.Object.Add<BonusWheelRotator>();
        for (var i = 0; i < SectorCount; i++)
        {
            sectors.Add(disc.AddPart<SectorInWheel>().Fill());
            sectors[i].Transform.LocalEuler = new(0, 0, i * SectorAngle);
        }

        disc.AddPicture("wheel/spokes").Fill();
        root.AddPicture("wheel/rim").Fill();
        lamps = root.AddPicture("wheel/lamps").Fill().Rect;
        root.AddIcon("wheel/hub", middle, middle, 190);
        arrow = root.AddPart("Arrow").CentreAt(middle, 8, 0);
        arrow.AddPicture("wheel/arrow").Place(-58, -50, 116, 160);
    }

    void ShowWinSector()
    {
        foreach (var sector in sectors)
            sector.ShowResult();
        UiSound.Play(AudioId.Wheel_result);
    }

    void Complete(RouletteItemData won)
    {
        onComplete(won);
        if (won.Description.Type is RouletteItemType.Coin or RouletteItemType.CoinAndExp)
            lifetime.AddAction(() => UiSound.Play(AudioId.RewardCoins));
        else if (won.Description.Type == RouletteItemType.Crystal)
            lifetime.AddAction(() => UiSound.Play(AudioId.RewardGems));
    }
}
