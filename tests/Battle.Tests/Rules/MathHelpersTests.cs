/*
 * Pins down the conventions of the arithmetic helpers that the rest of the game builds on:
 * rounding, angles, crossings of segments, talent bonuses and steps along a path. The tests call
 * static methods with fixed numbers and need no room. Several expectations differ from what a
 * reader would assume, such as the unusual meaning of decimals, so a change here shifts results
 * elsewhere.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Battle.Tests.Rules;

public class MathHelpersTests
{
    [Theory]
    [InlineData(2.5f, 2)]
    [InlineData(3.5f, 4)]
    [InlineData(-2.5f, -2)]
    [InlineData(-2.6f, -3)]
    [InlineData(2.4999f, 2)]
    public void Halves_are_rounded_to_even(float value, int expected) => Assert.Equal(expected, MathHelpers.RoundToInt(value));

    [Fact]
    public void Decimals_are_steps_of_ten_times_their_number()
    {
        // One decimal means steps of 1/10 and two mean steps of 1/20, not 1/100. So 1.234 is 24.68
        // steps, rounded to 25 for 1.25 and floored to 24 for 1.2.
        Assert.Equal(0f, MathHelpers.Round(0.05f, 1));
        Assert.Equal(1.25f, MathHelpers.Round(1.234f, 2));
        // Cuts towards zero, where a mathematical floor would give -3.
        Assert.Equal(-2f, MathHelpers.Floor(-2.5f, 0));
        Assert.Equal(1.2f, MathHelpers.Floor(1.234f, 2));
    }

    [Theory]
    [InlineData(0f, 1f, 270f)]
    [InlineData(1f, 0f, 0f)]
    [InlineData(-1f, 0f, 180f)]
    [InlineData(0f, -1f, 90f)]
    public void Headings_have_the_y_axis_pointing_down(float x, float y, float expected) => Assert.Equal(expected, MathHelpers.Degrees(0f, 0f, x, y), 0.001f);

    [Fact]
    public void Turns_go_from_the_x_axis_towards_the_y_axis()
    {
        // A quarter turn leads to (0, 1), the direction whose heading above is 270 and not 90, so
        // the two senses must not be mixed.
        var turned = MathHelpers.Rotate(new Point2F(1f, 0f), MathF.PI / 2f);
        Assert.Equal(0f, turned.X, 0.0001f);
        Assert.Equal(1f, turned.Y, 0.0001f);
        Assert.Equal(-MathF.PI / 2f, MathHelpers.GetAngleRadian(Point2F.Zero, Point2F.Bottom, invertX: true), 0.0001f);
    }

    [Fact]
    public void Segments_cross_at_their_ends_but_never_when_parallel()
    {
        Point2F a = new(0f, 0f), b = new(2f, 2f), c = new(2f, 0f);
        Assert.True(MathHelpers.FastLineIntersection(a, b, b, c));
        // Both run along (2, 2), side by side.
        Assert.False(MathHelpers.FastLineIntersection(a, b, new Point2F(1f, 0f), new Point2F(3f, 2f)));
        Assert.True(MathHelpers.LineIntersects(a, b, c, new Point2F(0f, 2f), out var crossing));
        Assert.Equal(new Point2F(1f, 1f), crossing);
    }

    /// <summary>
    /// The wall is the square from (1, 0) to (2, 1). A segment wholly inside counts as touching,
    /// and so does the last one, which has both ends outside but passes (1, 0.5).
    /// </summary>
    [Theory]
    [InlineData(0f, 0.5f, 3f, 0.5f, true)]
    [InlineData(0f, 0f, 0.9f, 0f, false)]
    [InlineData(1.5f, 0.5f, 1.6f, 0.5f, true)]
    [InlineData(0f, 1.9f, 1.9f, 3f, false)]
    [InlineData(0f, 1.5f, 2.5f, -1f, true)]
    public void A_segment_touches_a_wall(float x1, float y1, float x2, float y2, bool expected) => Assert.Equal(expected,
        MathHelpers.IsLineRecIntersect(new Point2F(x1, y1), new Point2F(x2, y2), new Point2F(1f, 0f), new Point2F(2f, 0f), new Point2F(1f, 1f),
            new Point2F(2f, 1f)));

    [Fact]
    public void A_talent_raises_only_what_the_item_is_made_for()
    {
        var modifier = SpecificationHelper.CreateModifier(SpecificationsType.IncreaseMaxHp, 0.15f);
        // One shared flag is enough. Whole numbers are cut, 11.5 to 11, where rounding to even
        // would give 12.
        Assert.Equal(11, modifier.Calculate(SpecificationsType.IncreaseMaxHp | SpecificationsType.IncreaseDamage, 10));
        Assert.Equal(11.5f, modifier.Calculate(SpecificationsType.IncreaseMaxHp, 10f));
        Assert.Equal(10, modifier.Calculate(SpecificationsType.IncreaseDamage, 10));
    }

    [Fact]
    public void A_step_keeps_what_is_left_for_the_next_point()
    {
        Point2F from = new(0f, 0f), to = new(3f, 4f);
        var step = MoveHelpers.MoveToPerTick(from, to, 2f);
        // The way is 5 long, so a step of 2 covers two fifths of it: (1.2, 1.6).
        Assert.Equal((1.2f, 1.6f, 2f, false), (step.Position.X, step.Position.Y, step.DistanceUsed, step.MoveToNext));

        var last = MoveHelpers.MoveToPerTick(from, to, 6f);
        Assert.Equal((to, 5f, true), (last.Position, last.DistanceUsed, last.MoveToNext));
        // A way of no length uses nothing up and moves on at once, without dividing by zero.
        Assert.True(MoveHelpers.MoveToPerTick(to, to, 1f) is { DistanceUsed: 0f, MoveToNext: true });
    }
}
