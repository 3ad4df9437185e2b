using Kalvo.Engine.Descriptions.Talents;
using Platform;

namespace Game.UI.Views;

/// <summary>The talents in a ring, and the arrow that stops at one of them. Angles count from the top, against the clock.</summary>
public sealed class TalentWheel : Component
{
    public const float Size = 980;

    const float Radius = 288, RestingLength = 0.5f, GrowSeconds = 0.3f, SpinDelay = 0.3f, SpinSeconds = 2.2f, FullTurns = 1440;

    static readonly TalentType[] kinds =
        [TalentType.Damage, TalentType.MaxHp, TalentType.HpRecovery, TalentType.CollisionDamage, TalentType.UpRecovery, TalentType.MainSpecification];

    UiRect arrow = null!;
    TalentItem? highlighted;

    public List<TalentItem> Items { get; } = [];

    /// <summary>The middle, on which the arrow turns.</summary>
    public UiRect Hub { get; private set; } = null!;

    public float ArrowAngle { get; private set; }

    public static TalentWheel Add(UiRect parent)
    {
        var root = parent.AddPicture("talents/wheel").Named("Wheel").Rect;
        var wheel = root.Object.Add<TalentWheel>();

        // Below the talents, whose names it touches.
        wheel.arrow = root.AddPicture("talents/arrow").CentreAt(Size / 2, Size / 2, 370).Rect;
        wheel.arrow.LocalScale = new(1, RestingLength, 1);

        foreach (var kind in kinds)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(AngleOf(kind)));
            wheel.Items.Add(root.AddPart(new TalentItem { TalentKind = kind })
                .CentreAt(Size / 2 - sin * Radius, Size / 2 - cos * Radius - 18, TalentItem.Size));
        }

        wheel.Hub = root.AddPicture("talents/hub").CentreAt(Size / 2, Size / 2, 116).Rect;
        return wheel;
    }

    /// <summary>The talents stand with the clock, in (-180, 180].</summary>
    public static float AngleOf(TalentType kind) => Fold(-360f * Array.IndexOf(kinds, kind) / kinds.Length);

    public TalentItem ItemOf(TalentType kind) => Items.First(item => item.TalentKind == kind);

    /// <summary>The arrow grows and turns about four times, not the short way, until it points at the talent.</summary>
    public Sequence Spin(TalentType target, Action onTurning) => Motions.Sequence()
        .Call(() => Point(ArrowAngle))
        .Then(Stretch(1))
        .Pause(SpinDelay)
        .Call(onTurning)
        .Then(Motions.Value(Fold(ArrowAngle), AngleOf(target) - FullTurns, SpinSeconds, Point).Ease(Ease.OutCirc));

    public void Rest()
    {
        highlighted = null;
        Stretch(RestingLength).On(MotionClock.Real);
        foreach (var item in Items)
        {
            item.Highlight(true);
            item.HideSelectEffect();
        }
    }

    /// <summary>Into (-179, 181].</summary>
    static float Fold(float angle) => angle + 360 * MathF.Ceiling((-179 - angle) / 360);

    Motion Stretch(float length) => Motions.Scale(arrow, new System.Numerics.Vector3(1, length, 1), GrowSeconds);

    void Point(float angle)
    {
        ArrowAngle = angle;
        arrow.LocalEuler = new(0, 0, angle);
        var nearest = Items.MinBy(item => MathF.Abs(Fold(AngleOf(item.TalentKind) - angle)));
        if (nearest == highlighted)
            return;

        highlighted = nearest;
        foreach (var item in Items)
            item.Highlight(item == nearest);
    }
}
