namespace Game.Extensions;

public static class NumbersExtensions
{
    public static string GetFormatNumber(this int num) => GetFormatNumber((long)num);

    /// <summary>A short stat, rounded to a tenth: 12.3k. Each "k" stands for a thousand.</summary>
    public static string GetFormatNumber(this long num) => num switch
    {
        >= 100_000_000 => GetFormatNumber(num / 1_000_000) + "kk",
        >= 100_000 => GetFormatNumber(num / 1000) + "k",
        >= 10_000 => (num / 1000d).ToString("0.#") + "k",
        _ => num.ToString("#,0"),
    };
}
