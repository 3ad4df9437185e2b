using Platform;

namespace Game.UI;

public static class GridPieces
{
    /// <summary>Places what is added to it in rows of so many cells, in the middle of its width.</summary>
    /// <param name="centresLastRow">For a few rewards; the last row of an inventory begins at the left.</param>
    public static UiRect AddGrid(this UiRect parent, int columns, float cellWidth, float cellHeight, float spacing = 14, bool centresLastRow = false)
    {
        var grid = parent.AddPart("Grid");
        grid.Object.Add(new CustomGridLayoutGroup
        {
            constraint = CustomGridLayoutGroup.Constraint.FixedColumnCount,
            constraintCount = columns,
            cellSize = new(cellWidth, cellHeight),
            spacing = new(spacing),
            Alignment = Alignment.Top,
            startCorner = centresLastRow ? CustomGridLayoutGroup.Corner.UpperCenter : CustomGridLayoutGroup.Corner.UpperLeft,
        });
        return grid;
    }
}
