using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Enemies;

/// <summary>A saw that runs to and fro on a track: from <see cref="From"/> before <see cref="Position"/> to <see cref="To"/> behind it.</summary>
public struct EnemySawComponent : IComponent
{
    public Orientation Orientation;
    public Point2F Position;
    public float From;
    public float To;

    /// <summary>Where on the track it is, from 0 to 1.</summary>
    public float Ratio;

    /// <summary>The way so far, in lengths of the track.</summary>
    public float NormalizedPassedDistance;
    public int DamageCoolDown;

    readonly float Start => (Orientation == Orientation.Horizontal ? Position.X : Position.Y) - From;
    readonly float End => (Orientation == Orientation.Horizontal ? Position.X : Position.Y) + To;

    /// <summary>Puts the saw on the point of its track that is nearest to a position. A track without length has only its start.</summary>
    public void SetRatio(Point2F position)
    {
        var value = Orientation == Orientation.Horizontal ? position.X : position.Y;
        Ratio = End - Start == 0f ? 0f : Math.Clamp((value - Start) / (End - Start), 0f, 1f);
        NormalizedPassedDistance = Ratio;
    }

    /// <summary>Moves the saw on and writes its coordinate along the track; the other one stays.</summary>
    public void MoveAndSetPosition(float normalizedMove, ref Point2F position)
    {
        NormalizedPassedDistance += normalizedMove;
        var turns = (int)NormalizedPassedDistance;
        Ratio = MathF.Abs(turns - NormalizedPassedDistance + turns % 2);

        var value = Start + Ratio * (End - Start);
        if (Orientation == Orientation.Horizontal)
            position.X = value;
        else
            position.Y = value;
    }
}
