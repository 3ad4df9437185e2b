/*
 * Checks the arithmetic of points, tiles and matrices where rounding, division, equality or order
 * could surprise a caller.
 */
using Kalvo.Engine.Game.Objects;

namespace Battle.Tests.World;

public class PointTests
{
    [Fact]
    public void A_double_factor_gives_whole_numbers()
    {
        // The type of the factor decides: 2.7 * 2.0 becomes 5, while 2.7 * 2f stays 5.4.
        Assert.Equal(new Point2F(5, -3), new Point2F(2.7f, -1.5f) * 2.0);
        Assert.Equal(new Point2F(5.4f, -3), new Point2F(2.7f, -1.5f) * 2f);
        // Whole points divide towards zero, so -7 / 2 is -3, and dividing by zero gives the zero
        // point instead of throwing.
        Assert.Equal(new Point2(3, -3), new Point2(7, -7) / 2);
        Assert.Equal(new Point2(0, 0), new Point2(7, 1) / 0);
    }

    [Fact]
    public void Equality_is_exact_and_not_a_number_equals_nothing_in_the_plane()
    {
        Assert.True(new Point2F(1, 2) == new Point2F(1, 2));
        // The second number is the next float above 2, so no tolerance is applied.
        Assert.False(new Point2F(1, 2) == new Point2F(1, 2.0000002f));
        Assert.False(new Point2F(float.NaN, 2).Equals(new Point2F(float.NaN, 2)));
        Assert.True(new Point3F(float.NaN, 2, 0).Equals(new Point3F(float.NaN, 2, 0)));
        // X decides before Y: 3 is less than 4, whatever follows.
        Assert.Equal(-1, new Point2F(3, 4).CompareTo(new Point2F(4, 3)));
    }

    [Fact]
    public void Cells_are_found_by_truncation()
    {
        var tiles = new TileConverter();
        // Truncation takes -0.5 to cell 0, where rounding down would give -1; the centre is then
        // 0.5.
        Assert.Equal(new Point2F(0.5f, 2.5f), tiles.ToTileCenter(new Point2F(-0.5f, 2.99f)));
        Assert.Equal(new Point3(1, 2, 0), tiles.ToTile(new Point3F(1.9f, 2.1f, -0.7f)));
    }

    [Fact]
    public void Matrices_turn_and_invert()
    {
        Assert.Equal(new Point2F(0, 1), new Matrix2x2(0, 1, -1, 0).Multiply(new Point2F(1, 0)));
        Assert.Equal(new Point2F(0.5f, 0.25f), Matrix2x2.Inverse(new Matrix2x2(2, 0, 0, 4)).Multiply(new Point2F(1, 1)));
    }
}
