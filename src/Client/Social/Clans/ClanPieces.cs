using System.Runtime.CompilerServices;
using Game.UI;
using Platform;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>Small things that the screens of clans share.</summary>
public static class ClanPieces
{
    public const string PowerIcon = "profile/power";
    public const EButtonColor Accent = EButtonColor.Red;

    const string Value = "value";

    public static Sprite SignOf(ClanMemberType rank) => Sprite.Of($"rank/{rank.ToString().ToLowerInvariant()}");

    /// <summary>In a row: a number with its icon in a dark capsule.</summary>
    public static UiRect AddStat(this UiRect row, string icon, Func<string?> value, float width, [CallerArgumentExpression(Value)] string code = "")
    {
        var pill = row.AddPicture("bar/pill").Named("Stat").PreferredSize(width, 56).Rect;
        pill.AddIcon(icon, 24, 26, 64);
        pill.AddText(value, Theme.Label, code: code).Fill(60, 0, 16);
        return pill;
    }

    /// <summary>A label that shows what a player has written just as it is.</summary>
    public static Label AddPlayerText(
        this UiRect parent, Func<string?> value, TextStyle style, Alignment alignment = Alignment.Left, bool wraps = false,
        [CallerArgumentExpression(Value)] string code = "")
    {
        var label = parent.AddText(value, style, alignment, wraps, code);
        label.Options &= ~TextOptions.Balances;
        label.Literal = true;
        return label;
    }

    /// <summary>A field whose letters are as large as those of the rows around it.</summary>
    public static TextField AddTextField(
        this UiRect parent, Func<string?> hint, bool manyLines = false, [CallerArgumentExpression(nameof(hint))] string code = "")
    {
        var field = parent.AddField("", manyLines);
        field.Label.Size = field.Placeholder!.Size = 36;
        if (manyLines)
            ((UiRect)field.Label.Transform.Parent!).Fill(28, 20, 28, 12);
        field.Placeholder.Bind(hint, code);
        return field;
    }

    /// <summary>In a column: a row with a name at its left; add the control.</summary>
    public static UiRect AddFormRow(this UiRect column, Func<string?> value, [CallerArgumentExpression(Value)] string code = "")
    {
        var row = column.AddRow(20).PreferredSize(height: 100);
        row.Object.Get<LineGroup>()!.Stretches = false;
        row.AddText(value, Theme.Number, Alignment.Left, wraps: true, code: code).PreferredSize(330, 96);
        return row;
    }

    /// <summary>Beside a popup's own button for playing: the same mission with a companion.</summary>
    public static PriceButton AddBuddyButton(this UiRect row, Func<Price> price, Action onClick)
    {
        var button = row.AddPriceButton(price, onClick, color: EButtonColor.Blue).Named("With a companion");
        ((UiRect)button.Transform).AddPicture("menu/friends").Anchor(Alignment.Left, 22, -4, 84, 84);
        ((UiRect)button.Amount.Transform.Parent!).Fill(110, 0, 22);
        return button;
    }

    /// <summary>Sinks a well into a panel, and returns the room in it.</summary>
    public static UiRect AddWell(this UiRect panel, float top = 24, float bottom = 24) =>
        panel.AddPanel("panel/well").Fill(24, top, 24, bottom).Rect.AddPart("Body").Fill(16, 2, 16, 8);
}
