using Kalvo.Engine.Descriptions;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>The bonus that a talent gives to the one value an item is made for.</summary>
public static class SpecificationHelper
{
    public static Modifier CreateModifier(SpecificationsType expected, float percent) => new(expected, percent);

    public static int Calculate(SpecificationsType current, SpecificationsType expected, int value, float percent) =>
        (current & expected) != 0 ? value + (int)(percent * value) : value;

    public static float Calculate(SpecificationsType current, SpecificationsType expected, float value, float percent) =>
        (current & expected) != 0 ? percent * value + value : value;

    public readonly struct Modifier(SpecificationsType expected, float percent)
    {
        public int Calculate(SpecificationsType type, int value) => SpecificationHelper.Calculate(type, expected, value, percent);

        public float Calculate(SpecificationsType type, float value) => SpecificationHelper.Calculate(type, expected, value, percent);
    }
}
