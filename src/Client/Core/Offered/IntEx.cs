using System.Numerics;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: digits and ranges of a whole number.</summary>
public static class IntEx
{
    const byte Minus = 255;

    extension(int value)
    {
        /// <summary>A random number from 0 up to, but not including, this one.</summary>
        public int RandomTo() => Random.Shared.Next(value);

        public bool ToBool() => value == 1;
        public bool IsBetween(Vector2 range) => range.X <= value && value <= range.Y;

        /// <summary>The decimal digits; with <paramref name="withSign"/> a negative number begins with 255.</summary>
        public byte[] ToDigits(bool withSign)
        {
            Span<byte> digits = stackalloc byte[11];
            return digits[..Write(value, digits, withSign)].ToArray();
        }

        /// <summary>Writes the digits into a buffer that is long enough, and returns their number.</summary>
        public int ToDigits(byte[] digits, bool withSign) => Write(value, digits, withSign);
    }

    static int Write(int value, Span<byte> digits, bool withSign)
    {
        var rest = Math.Abs((long)value);
        var count = value < 0 && withSign ? 1 : 0;
        if (count > 0)
            digits[0] = Minus;

        var length = 1;
        for (var left = rest / 10; left > 0; left /= 10)
            length++;
        for (var i = count + length - 1; i >= count; i--, rest /= 10)
            digits[i] = (byte)(rest % 10);
        return count + length;
    }
}
