using System.Globalization;
using Game.Extensions;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Numbers and times as the interface writes them, the same on every device.</summary>
public static class DataFormatEx
{
    // The divisors that turn an amount into tenths of a billion, a million, a thousand.
    public const ulong BDiv = 100_000_000, MDiv = 100_000, KDiv = 100;

    /// <summary>Stands between groups of digits, which stay on one line.</summary>
    const string GroupSpace = "\u2005";

    /// <summary>A short amount, such as 1.5M; digits are cut, never rounded. The short format begins at 1000, the other at 10000.</summary>
    public static string ToResourceString(this ulong amount, bool shortFormat) =>
        amount >= 1_000_000_000 ? FormatWithDot(amount / BDiv, "B")
        : amount >= 1_000_000 ? FormatWithDot(amount / MDiv, "M")
        : amount >= (shortFormat ? 1_000u : 10_000u) ? FormatWithDot(amount / KDiv, "K")
        : amount.ToCommaString();

    public static string ToResourceString(this int amount, bool shortFormat) =>
        (amount < 0 ? "-" : "") + ((ulong)Math.Abs((long)amount)).ToResourceString(shortFormat);

    public static string ToResourceString(this long amount) =>
        amount < 0 ? "-" + (0 - (ulong)amount).ToResourceString(false) : ((ulong)amount).ToResourceString(false);

    /// <summary>A number of tenths with its letter; a last digit of 0 is not written.</summary>
    public static string FormatWithDot(this ulong value, string letter) => value % 10 == 0 ? $"{value / 10}{letter}" : $"{value / 10}.{value % 10}{letter}";

    public static string ToCommaString(this ulong number) => $"{number:n0}".ToSpacedString();
    public static string ToCommaString(this int number) => $"{number:n0}".ToSpacedString();
    public static string ToCommaString(this long number) => $"{number:n0}".ToSpacedString();
    public static string ToCommaString(this double number) => $"{number:0.##}".ToSpacedString();
    public static string ToCommaString(this float number) => $"{number:0.##}".ToSpacedString();

    /// <summary>Makes spaces of the commas between groups of digits.</summary>
    public static string ToSpacedString(this string text) => text.Replace(",", GroupSpace);

    /// <summary>The hero's attack or health, written like all other amounts.</summary>
    public static string ToStatString(this int value) => value.GetFormatNumber().ToUpperInvariant().ToSpacedString();

    public static string? ToNoBreakSpaces(this string? text) => text?.Replace(' ', '\u00A0');

    /// <summary>Tenths as a percentage: 5 is 50%.</summary>
    public static string ToPersentString(this long value) => (value / 10f).ToString("#0.#%");

    /// <inheritdoc cref="ToPersentString(long)"/>
    public static string ToPersentString(this ulong value) => (value / 10f).ToString("#0.#%");

    /// <summary>A share as a percentage: 0.125 is 12.5%.</summary>
    public static string ToPersentString(this float value) => value.ToString("#0.#%", CultureInfo.InvariantCulture);

    public static string ToDateTimeString(this long ticks) => Local(ticks).ToString("HH:mm dd/MM/yyyy");
    public static string ToHourMinutString(this long ticks) => Local(ticks).ToString("HH:mm");
    public static string ToDayMonthYearString(this long ticks) => Local(ticks).ToString(" dd/MM/yyyy");

    /// <summary>The colour as rich text names it, without its opacity.</summary>
    public static string ToRGBHex(this Colour colour) => $"#{colour.R.ToByte():X2}{colour.G.ToByte():X2}{colour.B.ToByte():X2}";

    public static byte ToByte(this float value) => (byte)(Math.Clamp(value, 0, 1) * 255);

    public static string RemoveEndSymbol(this string? text) => text?.Replace("\0", "") ?? "";

    static DateTime Local(long ticks) => new DateTime(ticks, DateTimeKind.Utc).ToLocalTime();
}
