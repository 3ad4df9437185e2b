using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI;

public enum RowState
{
    Plain,

    /// <summary>The player's own line in a ranking.</summary>
    Own,

    /// <summary>Something can be claimed.</summary>
    Ready,

    Done,
}

/// <summary>The rows of lists, with their titles and buttons.</summary>
public static class ListRows
{
    public const float BarRoom = 34;

    const string Value = "value";

    /// <summary>A column that fills its parent and scrolls, with a bar while there is more. For hundreds of rows take a recycling list.</summary>
    public static UiRect AddScrollColumn(this UiRect parent, float spacing = 16) =>
        parent.AddList(spacing, new Margins(6, 20, BarRoom, 20)).Fill().WithBar().Content;

    /// <summary>Adds a bar that shows while there is more. The list's padding leaves <see cref="BarRoom"/> for it.</summary>
    public static ScrollView WithBar(this ScrollView list)
    {
        list.VerticalBar = ((UiRect)list.Transform).AddScrollBar();
        list.Object.Add(new ScrollBarHider { List = list });
        return list;
    }

    /// <summary>A scrolling column in a well, for a popup: as high as its rows, until it has to scroll.</summary>
    public static UiRect AddScrollingWell(this UiRect column, float maxHeight)
    {
        var well = column.AddPanel("panel/well").Rect;
        var rows = well.AddPart("Inside").Fill(12, 4, 12, 4).AddScrollColumn();
        rows.Object.Add(new WellFitter { Rows = rows, MaxHeight = maxHeight, Size = well.Object.Add(new LayoutElement()) });
        return rows;
    }

    /// <summary>Makes a cell's root a card, in which what is added stands side by side.</summary>
    public static UiRect AsListRow(this UiRect root, Func<RowState>? value = null, float height = 152, [CallerArgumentExpression(Value)] string code = "")
    {
        var ground = root.DefaultSize(900, height).Object.Add(new Image { Sprite = Sprite.Of("row/plain") });
        root.Object.Add(new HorizontalGroup { Padding = new Margins(24, 12, 24, 14), Spacing = 22, Alignment = Alignment.Left, Stretches = false });
        if (value != null)
            ground.Bind(value, state => ground.Sprite = Sprite.Of($"row/{state.ToString().ToLowerInvariant()}"), code);
        return root;
    }

    /// <summary>A row's name, in a column that takes the spare width: add a note, a timer or a progress bar below it.</summary>
    /// <param name="isLiteral">For what players have written.</param>
    public static UiRect AddRowTitle(this UiRect row, Func<string?> value, bool isLiteral = false, [CallerArgumentExpression(Value)] string code = "")
    {
        var column = row.AddColumn(8, Alignment.Left).PreferredSize(0, share: 1);
        column.AddText(value, Theme.Heading with { Size = 40 }, Alignment.Left, code: code).PreferredSize(height: 54).Literal = isLiteral;
        return column;
    }

    /// <summary>A title between two lines, above a section of a list or a page.</summary>
    public static UiRect AddHeading(this UiRect parent, Func<string?> value, [CallerArgumentExpression(Value)] string code = "")
    {
        var row = parent.AddPart("Heading").DefaultSize(900, 76);
        row.Object.Add(new HorizontalGroup { Padding = new Margins(12, 0, 12, 0), Spacing = 16, Alignment = Alignment.Centre, Stretches = false });
        row.AddPicture("heading/line").PreferredSize(24, 20, share: 1);
        row.AddPicture("heading/gem").PreferredSize(26, 26);
        row.AddText(value, Theme.Heading, code: code);
        row.AddPicture("heading/gem").PreferredSize(26, 26);
        row.AddPicture("heading/line").PreferredSize(24, 20, share: 1);
        return row;
    }

    /// <summary>Green and moving while a row is ready, a tick when it is done, and grey before.</summary>
    public static UiRect AddClaimButton(this UiRect row, Func<RowState> value, Action onClick, [CallerArgumentExpression(Value)] string code = "")
    {
        var place = row.AddPart("Claim").DefaultSize(230, 104);
        place.AddPicture("mark/done").Anchor(Alignment.Centre, 0, 0, 84, 84).ShowIf(() => value() == RowState.Done, code);
        var button = place.AddButton(EButtonColor.Green, () => ScriptLocalization.Button_Claim, onClick, style: Theme.Number).Fill();
        var pulse = button.Object.Add(new Pulse { Amount = 0.05f });
        button.ShowIf(() => value() != RowState.Done, code).Bind(value, state => button.Interactable = pulse.Enabled = state == RowState.Ready, code);
        return place;
    }

    /// <summary>Sits on the rows and follows their size at once, so that the popup has its height in the first frame.</summary>
    sealed class WellFitter : Component, IResized, ILateUpdate
    {
        public required UiRect Rows { get; init; }
        public required LayoutElement Size { get; init; }
        public required float MaxHeight { get; init; }

        float Height => Rows.Size.Y + 10;

        public void OnResized() => Size.Preferred = Size.Minimum = new(-1, MathF.Min(Height, MaxHeight));

        /// <summary>Without a bar the rows take its room. While they are being laid out, their padding can't change.</summary>
        public void LateUpdate()
        {
            var group = Rows.Object.Get<VerticalGroup>()!;
            group.Padding = group.Padding with { Right = Height > MaxHeight ? BarRoom : group.Padding.Left };
        }
    }

    sealed class ScrollBarHider : Component, ILateUpdate
    {
        public required ScrollView List { get; init; }

        public void LateUpdate() => List.VerticalBar!.Object.Active = List.Content.Size.Y > List.Viewport.Size.Y;
    }
}
