using System.Numerics;

namespace Platform.Rooms;

/// <summary>Fills the cell on which its object stands, as long as it is there. The room is the one that covers the cell.</summary>
public sealed class RoomCell : Component
{
    Room? room;
    (int X, int Y) cell;

    public CellKind Kind { get; init; } = CellKind.Wall;

    protected override void OnStart() => Place();

    protected override void OnEnabled() => Place();

    protected override void OnDisabled()
    {
        if (room.Live() is { } known)
            known[cell.X, cell.Y] = CellKind.Floor;
        room = null;
    }

    void Place()
    {
        OnDisabled();
        // The corner of the cell may be a little off its whole number.
        const float nearly = 0.01f;
        foreach (var renderer in Renderer.All)
        {
            if (renderer is not Room candidate)
                continue;

            var place = Transform.Position - candidate.Transform.Position + new Vector3(nearly);
            var (x, y) = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Z));
            if (!candidate.Holds(x, y))
                continue;

            room = candidate;
            cell = (x, y);
            room[x, y] = Kind;
            return;
        }
    }
}
