using ContentBuilder.Campaign;
using ContentBuilder.Reading;

namespace ContentBuilder.Checks;

/// <summary>What keeps a room fair with any enemies in it: a start, room at the door, and a way between them that no hazard closes for good.</summary>
sealed class DrawingChecks(Room room, Problems problems)
{
    const int DoorRows = 4, MostDirections = 10;

    /// <summary>The ticks that a hero needs to get past a hazard at rest, and the least warning that rising spears give him.</summary>
    const int Pause = 30, Warning = 18;

    /// <summary>A saw on a shorter way is never off its middle cell.</summary>
    const int ShortestTrack = 2;

    readonly ILookup<Cell, Cell> sawsOver = room.Hazards
        .SelectMany(placed => (placed.Hazard as Saw)?.Track(placed.Cell) ?? [], (placed, cell) => (Saw: placed.Cell, Over: cell))
        .ToLookup(pair => pair.Over, pair => pair.Saw);

    public void Run()
    {
        foreach (var cell in room.Cells.Where(cell => (room[cell] == Room.Hero) != (cell == Room.Start) || (cell == Room.Start && sawsOver.Contains(cell))))
            problems.Add(room.PlaceOf(cell), "the hero starts in the middle of the last row; put the one \"@\" there, and no hazard");

        var closed = room.Cells.Where(cell => IsAtDoor(cell) && (!room.IsGround(cell) || room.LegendAt(cell) is Hazard || sawsOver.Contains(cell)));
        foreach (var cell in closed.DistinctBy(cell => cell.Y))
            problems.Add(room.PlaceOf(cell), $"{room.Show(cell)} is in the way of the door; keep columns 5 to 7 of the first {DoorRows} rows free");

        foreach (var (cell, hazard) in room.Hazards)
            if (Mistake(cell, hazard) is { } mistake)
                problems.Add(hazard.Place, mistake);

        if (!room.Reach(Room.Start, (_, to) => room.IsGround(to)).Contains(room.Door))
            problems.Add(room.Place, $"in \"{room.Name}\" no way leads from the start to the door; open one");
        else if (!room.Reach(Room.Start, IsSafeStep).Contains(room.Door))
            problems.Add(room.Place, $"in \"{room.Name}\" every way to the door leads over spikes or along a saw; leave one free");
    }

    bool IsAtDoor(Cell cell) => Math.Abs(cell.X - room.Door.X) <= 1 && cell.Y >= room.Height - DoorRows;

    /// <summary>Spears and turrets leave time, spikes don't. The way of a saw can be crossed, but not followed.</summary>
    bool IsSafeStep(Cell from, Cell to) => room.IsGround(to) && room.LegendAt(to) is not Spikes && !sawsOver[from].Intersect(sawsOver[to]).Any();

    string? Mistake(Cell cell, Hazard hazard) => hazard switch
    {
        Saw saw when saw.Behind + saw.Ahead < ShortestTrack => $"this saw never leaves its place; let it run {ShortestTrack} cells or more",
        Saw saw when saw.Track(cell).Any(over => !room.Contains(over) || room.IsSolid(over)) =>
            $"the saw at {room.Show(cell)} runs into a wall or out of the room; shorten its way",
        Spears { Timing.DeactivatedTicks: < Pause } => $"nobody gets over these spears in time; keep them \"down\" for {Pause} ticks or more",
        Spears { Timing.ActivateTicks: < Warning } => $"these spears come without a warning; let them \"rise\" for {Warning} ticks or more",
        Turret { Degrees.Length: 0 or > MostDirections } => $"a turret shoots in 1 to {MostDirections} directions; write them like \"at 0 180\"",
        Turret { Every: < Pause } => $"nobody gets past this turret in time; let it shoot \"every\" {Pause} ticks or more",
        Turret when cell.Neighbours.All(room.Contains) =>
            $"the turret at {room.Show(cell)} stops arrows that the hero aims at enemies behind it; put it into the room's edge",
        _ => null,
    };
}
