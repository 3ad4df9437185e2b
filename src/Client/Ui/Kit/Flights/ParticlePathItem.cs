using System.Numerics;
using Platform;

namespace Game.UI;

public enum ParticleType
{
    Coin = 0, Crystal = 1, Energy = 2,
    CommonKey = 3, UncommonKey = 4, RareKey = 5, EpicKey = 6, LegendaryKey = 7, MythicKey = 8,
    WorldCoin = 9, Material = 10, Xp = 11,
}

/// <summary>One kind of flying icon: its template and its way.</summary>
/// <param name="Path">The first waypoint stands for wherever the icon begins; its place is not used.</param>
public sealed record ParticlePathItem(ParticleType CurrentType, MoveParticlePathComponent? ParticleObject, Transform[] Path)
{
    const float Stray = 18;

    /// <summary>The waypoints in the world, each a little off, so that no two icons take the same way.</summary>
    public Vector3[] GetVectorsByTransform(Vector3 startPosition) =>
        [startPosition, .. Path.Skip(1).Select(point => point.Position + new Vector3(1, 1, 0) * float.Lerp(-Stray, Stray, Random.Shared.NextSingle()))];
}
