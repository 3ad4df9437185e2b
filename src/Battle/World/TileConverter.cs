namespace Kalvo.Engine.Game.Objects;

/// <summary>Positions to cells and back to the centres of cells. Cells are found by truncation, so a position between -1 and 0 lies in cell 0.</summary>
public sealed class TileConverter
{
    public const float Zero = 0f;
    public const float One = 1f;
    public const float Half = 0.5f;

    public int ToTile(float position) => (int)position;
    public Point3 ToTile(Point3F position) => (Point3)position;
    public Point2 ToTile2D(Point3F position) => new((int)position.X, (int)position.Y);
    public Point2 ToTile2D(Point2F position) => (Point2)position;
    public Point2F ToTileCenter(Point2 tilePosition) => ToTileCenter(tilePosition.X, tilePosition.Y);
    public Point2F ToTileCenter(Point2F tilePosition) => ToTileCenter((Point2)tilePosition);
    public Point2F ToTileCenter(int x, int y) => new(x + Half, y + Half);
    public Point3F Combine(Point2F position, float z) => new(position.X, position.Y, z);
}
