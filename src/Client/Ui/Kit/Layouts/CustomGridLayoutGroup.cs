using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Places its children in a grid of equal cells.</summary>
public sealed class CustomGridLayoutGroup : LayoutGroup, ILateUpdate, IResized
{
    /// <summary>Where the first cell lies. The two in the centre begin at the left, and centre a last row that is not full.</summary>
    public enum Corner { UpperLeft = 0, UpperRight = 1, UpperCenter = 2, LowerLeft = 3, LowerRight = 4, LowerCenter = 5 }

    public enum Axis { Horizontal = 0, Vertical = 1 }

    public enum Constraint { Flexible = 0, FixedColumnCount = 1, FixedRowCount = 2 }

    /// <summary>Keeps rounding errors from costing a cell.</summary>
    const float Slack = 0.001f;

    Vector2 configuredSize = new(100, 100), flexibleSize;
    (int Width, int Height) lastScreen;
    bool canResizeChildren = true;

    public Corner startCorner { get; set => Set(ref field, value); }

    /// <summary>Whether rows are filled first, or columns.</summary>
    public Axis startAxis { get; set => Set(ref field, value); }

    public Vector2 cellSize
    {
        get => new(IsFlexibleCellWidth ? flexibleSize.X : configuredSize.X, IsFlexibleCellHeight ? flexibleSize.Y : configuredSize.Y);
        set => Set(ref configuredSize, flexibleSize = value);
    }

    public Vector2 spacing { get; set => Set(ref field, value); }
    public Constraint constraint { get; set => Set(ref field, value); }
    public int constraintCount { get; set => Set(ref field, Math.Max(1, value)); } = 2;

    /// <summary>The cells share the grid's width, or its height.</summary>
    public bool IsFlexibleCellWidth { get; set => Set(ref field, value); }
    public bool IsFlexibleCellHeight { get; set => Set(ref field, value); }

    /// <summary>The gaps between columns, or rows, share what the cells leave.</summary>
    public bool StretchX { get; set => Set(ref field, value); }
    public bool StretchY { get; set => Set(ref field, value); }

    /// <summary>A stretched grid has no gaps at its edges.</summary>
    public bool BorderSpacing { get; set => Set(ref field, value); }

    /// <summary>Called after every change of the grid's size.</summary>
    public Action? OnTransformChange { get; set; }

    public int ColumnsCount => CountAlong(0);
    public int RowsCount => CountAlong(1);

    Vector2 InnerSize => Rect.Size - new Vector2(Padding.Across, Padding.Down);

    /// <summary>After a change of the screen, flexible cells have no size for a frame, so that the grid can settle without them.</summary>
    public void LateUpdate()
    {
        if (lastScreen != (Screen.Width, Screen.Height))
        {
            lastScreen = (Screen.Width, Screen.Height);
            canResizeChildren = false;
            Set(ref flexibleSize, Vector2.Zero);
        }
        else if (!canResizeChildren)
        {
            canResizeChildren = true;
            flexibleSize = configuredSize;
            Mark();
        }
    }

    void IResized.OnResized()
    {
        OnResized();
        OnTransformChange?.Invoke();
    }

    protected override void MeasureItems(int axis)
    {
        if (axis == 0 && canResizeChildren)
        {
            var counts = new Vector2(Math.Max(1, ColumnsCount), Math.Max(1, RowsCount));
            flexibleSize = (InnerSize - spacing * (counts - Vector2.One) - new Vector2(Slack)) / counts;
        }

        var (fewest, most) = (constraint, axis) switch
        {
            (Constraint.Flexible, 0) => (1, (int)MathF.Ceiling(MathF.Sqrt(Items.Count))),
            (Constraint.Flexible, _) => (LinesFor(ColumnsCount), LinesFor(ColumnsCount)),
            _ => (CountAlong(axis), CountAlong(axis)),
        };
        var padding = axis == 0 ? Padding.Across : Padding.Down;
        Report(axis, new Extent(padding + LengthOf(axis, fewest), padding + LengthOf(axis, most)));
    }

    protected override void PlaceItems(int axis)
    {
        if (Items.Count == 0)
            return;

        // Places need both sizes of the grid, and are given with the heights.
        if (axis == 0)
        {
            foreach (var item in Items)
                item.SetSize(0, cellSize.X);
            return;
        }

        var (columns, fillsRows) = (ColumnsCount, startAxis == Axis.Horizontal);
        var perLine = fillsRows ? columns : RowsCount;
        var rows = Math.Clamp(RowsCount, 1, fillsRows ? LinesFor(columns) : Items.Count);
        var across = Spread(0, columns, StretchX);
        var down = Spread(1, rows, StretchY);
        var centred = fillsRows && (startCorner is Corner.UpperCenter or Corner.LowerCenter) ? Items.Count % columns : 0;
        for (var i = 0; i < Items.Count; i++)
        {
            if (i == Items.Count - centred)
                across = CentreLastRow(centred, columns, across.Gap);

            var (column, row) = fillsRows ? (i % perLine, i / perLine) : (i / perLine, i % perLine);
            if (startCorner is Corner.UpperRight or Corner.LowerRight)
                column = columns - 1 - column;
            if (startCorner >= Corner.LowerLeft)
                row = rows - 1 - row;
            PlaceItem(Items[i], 0, across.Start + column * (cellSize.X + across.Gap), cellSize.X);
            PlaceItem(Items[i], 1, down.Start + row * (cellSize.Y + down.Gap), cellSize.Y);
        }
    }

    int CountAlong(int axis)
    {
        if (constraint != Constraint.Flexible)
            return constraint == Constraint.FixedColumnCount == (axis == 0) ? constraintCount : LinesFor(constraintCount);

        var step = cellSize[axis] + spacing[axis];
        return step <= 0 ? int.MaxValue : Math.Max(1, (int)((InnerSize[axis] + spacing[axis] + Slack) / step));
    }

    int LinesFor(int perLine) => Items.Count == 0 ? 0 : (Items.Count - 1) / perLine + 1;

    float LengthOf(int axis, int count) => (cellSize[axis] + spacing[axis]) * count - spacing[axis];

    (float Start, float Gap) Spread(int axis, int count, bool stretches)
    {
        if (!stretches)
            return (Offset(axis, LengthOf(axis, count)), spacing[axis]);

        var gap = (InnerSize[axis] - cellSize[axis] * count) / Math.Max(1f, BorderSpacing ? count - 1f : count + 1f);
        return ((axis == 0 ? Padding.Left : Padding.Top) + (BorderSpacing ? 0 : gap), gap);
    }

    (float Start, float Gap) CentreLastRow(int count, int columns, float gap)
    {
        if (BorderSpacing)
            gap = (StretchX ? InnerSize.X : LengthOf(0, columns)) - cellSize.X * count;
        return (Padding.Left + (InnerSize.X - ((cellSize.X + gap) * count - gap)) / 2, gap);
    }
}
