using System.Numerics;
using Game.Utils.ExtensionMethods;
using Platform;
using Utils;
using Utils.Tweens;

namespace Client.Tests.Core;

public class GeometryTests : Trial
{
    [Fact]
    public void Points_cut_fractions_off()
    {
        Assert.Equal((new Point(3, -3), Point.Zero, new Point(3, -3)), (new Point(7, -7) / new Point(2, 2), new Point(7, -7) / 0, new Point(7, -7) * 0.5f));
        PointF point = new Vector2(-2.9f, 2.9f);
        Assert.Equal((-2f, 2f), (point.x, point.y));
        var (a, b) = (new PointF(float.NaN, 1), new PointF(float.NaN, 1));
        Assert.True(a == b && !a.Equals(b));
        Assert.Equal(new PointF(0, -0f).GetHashCode(), PointF.Zero.GetHashCode());
    }

    [Fact]
    public void Angles_turn_counter_clockwise()
    {
        Assert.Equal((270f, -90f, 90f),
            (Vector2.UnitX.ToAngle360(Vector2.UnitY), Vector2.UnitX.ToAngleNegative180(Vector2.UnitY), Vector2.UnitX.ToAngle180(Vector2.UnitY)));
        Assert.Equal(new Vector2(2, -4), new Vector2(2.5f, -3.5f).Round());
    }

    [Fact]
    public void A_way_is_clipped_to_a_rectangle()
    {
        var rect = new Rect(0, 0, 10, 10);
        Assert.True(rect.Intersect(new(15, 5), new(-5, 5), out var from, out var to));
        Assert.Equal((new Vector2(0, 5), new Vector2(10, 5)), (from, to));
        Assert.True(rect.Intersect(new(5, 5), new(5, 20), out from, out to));
        Assert.Equal((new Vector2(5, 5), new Vector2(5, 10)), (from, to));
        Assert.False(rect.Intersect(new(-5, 11), new(15, 11), out from, out to));
        Assert.Equal(new Rect(2, 0, 8, 10), rect.XMinOffset(2));
        Assert.True(new Rect(1, 1, 2, 2).IsOutOfRect(rect));
    }

    [Fact]
    public void Interface_elements_are_moved_between_their_anchors()
    {
        var element = UiRect.New("element", UiRect.New("panel"));
        element.AnchorMin = element.AnchorMax = Vector2.One;
        element.MoveTo(new Vector2(3, 4));
        element.MoveXBy(-5);
        element.MoveYTo(7);
        Assert.Equal(new Vector2(-2, 7), element.Anchored);

        var thing = new SceneObject("thing").Transform;
        thing.MoveXBy(2);
        thing.MoveZTo(3);
        thing.RotateX(10);
        thing.RotateZ(30);
        Assert.Equal((new Vector3(2, 0, 3), new Vector3(10, 0, 30)), (thing.Position, thing.Euler.Round()));
    }

    [Fact]
    public void Easings_meet_their_ends()
    {
        var tween = new Tween(0, 10, 2, TweenTransitions.Linear);
        tween.AdvanceTime(0.5f);
        Assert.Equal((0.25f, 2.5f), (tween.Ratio, tween.Value));
        tween.AdvanceTime(5);
        Assert.True(tween.IsComplete && tween.Value == 10 && new Tween(1, 4, 0, TweenTransitions.Linear).Value == 4);

        TweenTransition[] all =
        [
            TweenTransitions.Quadratic.In, TweenTransitions.Quadratic.Out, TweenTransitions.Quadratic.InOut,
            TweenTransitions.Cubic.In, TweenTransitions.Cubic.Out, TweenTransitions.Cubic.InOut,
            TweenTransitions.Quartic.In, TweenTransitions.Quartic.Out, TweenTransitions.Quartic.InOut,
            TweenTransitions.Quintic.In, TweenTransitions.Quintic.Out, TweenTransitions.Quintic.InOut,
            TweenTransitions.Sinusoidal.In, TweenTransitions.Sinusoidal.Out, TweenTransitions.Sinusoidal.InOut,
            TweenTransitions.Exponential.In, TweenTransitions.Exponential.InOut,
            TweenTransitions.Circular.In, TweenTransitions.Circular.Out, TweenTransitions.Circular.InOut,
            TweenTransitions.Elastic.In, TweenTransitions.Elastic.Out, TweenTransitions.Back.In, TweenTransitions.Back.Out, TweenTransitions.Back.InOut,
            TweenTransitions.Bounce.In, TweenTransitions.Bounce.Out, TweenTransitions.Bounce.InOut,
        ];
        Assert.All(all, ease => Assert.Equal((0d, 1d), (Math.Round(ease(0), 4), Math.Round(ease(1), 4))));
        Assert.Equal(-0.0876975f, TweenTransitions.Back.In(0.5f), 5);
        Assert.Equal(1.00048828125f, TweenTransitions.Elastic.InOut(1), 6);
    }
}
