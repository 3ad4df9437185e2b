using System.Globalization;
using System.Text;
using Server.Players;

namespace Server.Features;

/// <summary>What holds for the names of players and of clans.</summary>
static class Names
{
    /// <summary>Gives the name without blanks at its ends.</summary>
    public static string Check(string? asked, int shortest, int longest)
    {
        var name = (asked ?? "").Trim();
        if (name.Length < shortest || name.Length > longest)
            throw new Refusal(ErrorCode.NameOutOfSize);
        if (name.Any(char.IsControl) || name.EnumerateRunes().All(IsInvisible))
            throw new Refusal(ErrorCode.NameContainsInvalidCharacters);

        return name;
    }

    /// <summary>
    /// A mark is nothing without a letter under it. The fillers of Hangul and the empty Braille cell count as letters and signs, but draw nothing.
    /// </summary>
    static bool IsInvisible(Rune letter) =>
        Rune.IsWhiteSpace(letter) || Rune.GetUnicodeCategory(letter) is UnicodeCategory.Format or UnicodeCategory.NonSpacingMark
        || letter.Value is 0x115F or 0x1160 or 0x3164 or 0xFFA0 or 0x2800;
}
