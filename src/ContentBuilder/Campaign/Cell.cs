namespace ContentBuilder.Campaign;

/// <summary>A cell of a room as the battle counts: from the left, and from the start's side towards the door.</summary>
readonly record struct Cell(int X, int Y)
{
    public Cell[] Neighbours => [new(X + 1, Y), new(X - 1, Y), new(X, Y + 1), new(X, Y - 1)];

    public double DistanceTo(Cell other) => Math.Sqrt((X - other.X) * (X - other.X) + (Y - other.Y) * (Y - other.Y));
}
