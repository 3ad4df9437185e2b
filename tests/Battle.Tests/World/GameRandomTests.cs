/*
 * Checks that the game's random numbers can be repeated: an operation uses up one draw whatever
 * its arguments, and one that throws uses none. It also checks the bounds of the results.
 */
using Kalvo.Engine.Game;

namespace Battle.Tests.World;

public class GameRandomTests
{
    [Fact]
    public void Every_operation_takes_one_draw_and_a_failed_one_none()
    {
        Action<GameRandom>[] operations =
        [
            random => random.Next(), random => random.Next(0), random => random.Next(5, 5), random => random.Next(0.0004f),
            random => random.Next(-1.5f, 1.5f), random => random.NextFloat(), random => random.NextBool(2f),
        ];
        // Both start from one seed, and counted makes one plain draw per operation. If an
        // operation took none or two, even where its result is fixed as in Next(5, 5), the final
        // comparison would differ.
        GameRandom used = new(7), counted = new(7);
        foreach (var operation in operations)
        {
            operation(used);
            counted.Next();
        }

        Assert.Throws<ArgumentOutOfRangeException>(() => used.Next(-1));
        Assert.Throws<ArgumentOutOfRangeException>(() => used.Next(2, 1));
        Assert.Throws<ArgumentOutOfRangeException>(() => used.Next(0.5f, 0.1f));
        Assert.Equal(counted.Next(), used.Next());
    }

    [Fact]
    public void Draws_stay_in_their_bounds_and_reach_them()
    {
        var random = new GameRandom(-3);
        var draws = Enumerable.Range(0, 20000)
            .Select(_ => (Whole: random.Next(-2, 3), Part: random.Next(-0.003f, 0.003f), Chance: random.NextBool(0.25f))).ToArray();

        Assert.Equal([-2, -1, 0, 1, 2], draws.Select(draw => draw.Whole).Distinct().Order());
        // Fractions come in steps of a thousandth, and the upper bound is left out, so 0.003 is
        // missing.
        Assert.Equal([-0.003f, -0.002f, -0.001f, 0f, 0.001f, 0.002f], draws.Select(draw => draw.Part).Distinct().Order());
        // A quarter of 20000 is 5000, with 300 allowed either way.
        Assert.InRange(draws.Count(draw => draw.Chance), 4700, 5300);
        Assert.Equal(int.MaxValue - 1, Enumerable.Repeat(0, 9).Select(_ => random.Next(int.MaxValue - 1, int.MaxValue)).Distinct().Single());
    }
}
