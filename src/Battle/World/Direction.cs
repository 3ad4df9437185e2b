namespace Kalvo.Engine.Game.Objects;

/// <summary>One of the four neighbours of a cell.</summary>
public enum Direction
{
    Bottom = 1,
    Left = 2,
    Right = 4,
    Top = 8,
    None = 16,
}

public static class DirectionExtension
{
    public static bool IsNone(this Direction direction) => direction == Direction.None;
    public static bool IsBottom(this Direction direction) => direction == Direction.Bottom;
    public static bool IsLeft(this Direction direction) => direction == Direction.Left;
    public static bool IsRight(this Direction direction) => direction == Direction.Right;
    public static bool IsTop(this Direction direction) => direction == Direction.Top;
    public static bool IsHorizontal(this Direction direction) => direction is Direction.Left or Direction.Right;
    public static bool IsVertical(this Direction direction) => direction is Direction.Top or Direction.Bottom;
    public static bool IsValidDirection(this Direction direction) => direction.IsHorizontal() || direction.IsVertical();

    public static Direction Invert(this Direction direction) => direction switch
    {
        Direction.Bottom => Direction.Top,
        Direction.Top => Direction.Bottom,
        Direction.Left => Direction.Right,
        Direction.Right => Direction.Left,
        _ => direction,
    };

    /// <summary>With <see cref="Right"/>, the two directions across this one: left and right for a vertical one, bottom and top for a horizontal one.</summary>
    public static Direction Left(this Direction direction) => direction switch
    {
        Direction.Bottom or Direction.Top => Direction.Left,
        Direction.Left or Direction.Right => Direction.Bottom,
        _ => direction,
    };

    public static Direction Right(this Direction direction) => direction switch
    {
        Direction.Bottom or Direction.Top => Direction.Right,
        Direction.Left or Direction.Right => Direction.Top,
        _ => direction,
    };
}
