using System.Numerics;
using Platform;
using SkiaSharp;

namespace Game.UI.Map;

/// <summary>Paints an island with its road and props into one picture, and tells where its missions lie.</summary>
static class IslandPicture
{
    /// <summary>Room round the land for what stands at its edge.</summary>
    const float Above = 170, Beside = 24;

    static readonly RoadColours grey = new("#4A4E6A", "#8A8FA8", "#B4B8CC");

    public static PaintedImage AddIsland(this UiRect land, Island island, bool isMuted) =>
        land.AddPart(isMuted ? "Grey" : "Land").Fill(-Beside, -Above, -Beside, -Beside).Object.Add(new PaintedImage
        {
            IsHitTarget = false,
            Paint = backdrop => Paint(backdrop, island, isMuted),
        });

    /// <summary>A place on the road; whole numbers are missions, from 1.</summary>
    public static Vector2 OnWay(this Island island, float mission)
    {
        using var way = SKPath.ParseSvgPathData(island.Way);
        using var measure = new SKPathMeasure(way);
        var point = measure.GetPosition(measure.Length * (mission - 1) / (island.Missions - 1));
        return new(point.X, point.Y);
    }

    static void Paint(Backdrop backdrop, Island island, bool isMuted)
    {
        backdrop.Place(new Prop(island.Land, Beside + island.Size / 2, Above + island.Size, island.Size, isMuted));

        using var way = SKPath.ParseSvgPathData(island.Way);
        way.Offset(Beside, Above);
        var road = isMuted ? grey : island.Road;
        backdrop.Line(way, road.Edge, 52);
        backdrop.Line(way, road.Side, 42);
        backdrop.Line(way, road.Middle, 30);
        backdrop.Place([.. island.Props.Select(prop => prop with { X = prop.X + Beside, Foot = prop.Foot + Above, IsMuted = isMuted })]);
    }
}
