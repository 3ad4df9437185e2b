using Game.Net;
using Kalvo.Engine.Descriptions;
using Platform;
using Settings.Game.Entity;

namespace Game.UI.Views;

/// <summary>A day of the calendar: a sheet with its number and its gift.</summary>
public sealed class CalendarRewardItem : APropertyBindableBehaviour
{
    public const float Width = 222, Height = 288;

    [Inject] readonly CalendarRewardController calendar = null!;
    [Inject] readonly RpcController rpc = null!;

    LootItem gift = null!;
    Action onClaimed = null!;

    public int NumberDay { get; private set; }
    public bool IsLast { get; private set; }
    public bool RewardAvailable => calendar.CanClaimReward(NumberDay);
    public bool EnableRewardReceived => !RewardAvailable && NumberDay <= calendar.CurrentDayNumber;

    public string DayNumber =>
        NumberDay == calendar.CurrentDayNumber ? ScriptLocalization.Calendar_Today : string.Format(ScriptLocalization.Calendar_Day, NumberDay);

    /// <summary>The third and the fifth of every five days have a frame of their own.</summary>
    public Sprite FrameSprite => Sprite.Of(
        RewardAvailable ? "row/ready"
        : EnableRewardReceived ? "row/done"
        : NumberDay % 5 == 0 || IsLast ? "row/own"
        : NumberDay % 5 == 3 ? "row/special"
        : "row/plain");

    public void Init(RewardsCalendarDayDescriptor day, bool isLast, Action onSuccess)
    {
        NumberDay = day.Day;
        IsLast = isLast;
        onClaimed = onSuccess;
        gift.Init(calendar.LootOf(day)!);
        gift.Marks = RewardAvailable ? CardMarks.CanClaim : EnableRewardReceived ? CardMarks.Claimed : CardMarks.None;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.AddPicture("row/plain").Fill().Bind(() => FrameSprite);
        root.AddRays(RarityKind.Legendary.Colour(), count: 10).CentreAt(Width / 2, 168, 400).ShowIf(() => IsLast);
        root.AddText(() => DayNumber, Theme.Number).AlongTop(14, 54, margin: 12);
        gift = root.AddPart<LootItem>().CentreAt(Width / 2, 168, 180);
        root.AddPart("Claim day").Fill().ShowIf(() => RewardAvailable).OnTap(Claim);
    }

    void Claim()
    {
        if (rpc.Connected && RewardAvailable)
            calendar.CalendarRewardClaim(NumberDay, firstUnclaimedDay: false, onClaimed);
    }
}
