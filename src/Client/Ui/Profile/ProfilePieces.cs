using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI.Views;

/// <summary>What the profile windows have in common.</summary>
static class ProfilePieces
{
    public const float Width = 916;

    const float Gap = 12, TileWidth = (Width - Gap) / 2, TileHeight = 124;

    /// <summary>A grid for <see cref="AddFact"/>.</summary>
    public static UiRect AddFacts(this UiRect column) => column.AddGrid(2, TileWidth, TileHeight, Gap);

    /// <summary>A tile with a picture, a value and its name.</summary>
    public static UiRect AddFact(this UiRect grid, string icon, Func<string> name, Func<string> value)
    {
        var tile = grid.AddPicture("row/plain").Named("Fact").Rect;
        tile.AddIcon(icon, 64, 60, 88);
        tile.AddText(value, Theme.Heading, Alignment.Left).Place(122, 14, TileWidth - 140, 56);
        tile.AddText(name, Theme.Small with { Size = 26 }, Alignment.Left).Place(124, 70, TileWidth - 140, 34);
        return tile;
    }

    public static void AddTotals(this UiRect grid, Func<int> battles, Func<int> missions, Func<int> kills, Func<int> average)
    {
        grid.AddFact("menu/play", () => ScriptLocalization.Profile_Battles, () => battles().ToCommaString());
        grid.AddFact("profile/flag", () => ScriptLocalization.Profile_Missions, () => missions().ToCommaString());
        grid.AddFact("cast/ouch-amethyst", () => ScriptLocalization.Profile_Monsters, () => kills().ToCommaString());
        grid.AddFact("profile/target", () => ScriptLocalization.Profile_Average, () => average().ToCommaString());
    }

    /// <summary>How often each of the first three places was won.</summary>
    public static UiRect AddPrizes(this UiRect parent, Func<int, int> countOfPlace)
    {
        var row = parent.AddPart("Prizes").DefaultSize(660, 104);
        string[] metals = ["gold", "steel", "wood"];
        for (var i = 0; i < metals.Length; i++)
        {
            var place = i + 1;
            var slot = row.AddPart($"Place{place}").Anchor(Alignment.Centre, (i - 1) * 220, 0, 190, 64);
            slot.AddNumberPill($"profile/medal-{metals[i]}", "", 20, 0, 170).Bind(() => $"{countOfPlace(place)}");
        }

        return row;
    }

    /// <summary>A player's name, and after it a pencil for its owner.</summary>
    public static UiRect AddPlayerName(this UiRect parent, Func<string> name, Func<bool> isOwn, Action edit, Alignment alignment)
    {
        var row = parent.AddRow(20, alignment);
        row.AddText(name, Theme.Title, Alignment.Left).Literal = true;
        row.AddPart("Edit").PreferredSize(96).ShowIf(isOwn).AddIconButton(EButtonColor.Blue, "glyph/pencil", edit).Anchor(Alignment.Centre, 0, 0, 96, 92);
        return row;
    }
}
