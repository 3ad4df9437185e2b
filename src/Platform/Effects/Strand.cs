using System.Numerics;

namespace Platform.Effects;

/// <summary>A line from its own place to the end of its effect, straight or jagged. The strands of one effect twitch alike.</summary>
sealed class Strand(Effect effect, float jag) : Line, ILateUpdate
{
    const float BendsPerCell = 2.6f, TwitchesPerSecond = 18;

    public void LateUpdate()
    {
        Points.Clear();
        if (effect.End is not { } end)
            return;

        var start = Transform.Position;
        var way = end - effect.Transform.Position;
        var pieces = jag > 0 ? 2 + (int)(way.Length() * BendsPerCell) : 1;
        var aside = new Vector3(way.Z, 0, -way.X) / MathF.Max(way.Length(), 1e-4f) * jag;
        var twitch = (int)((effect.RealTime ? Clock.RealNow : Clock.Now) * TwitchesPerSecond);
        for (var i = 0; i <= pieces; i++)
        {
            var chance = (HashCode.Combine(effect.Number, twitch, i) & 0xFF) / 255f;
            var swing = i == 0 || i == pieces ? 0 : (i % 2 * 2 - 1) * (0.15f + chance * 0.85f);
            Points.Add(start + way * i / pieces + aside * swing);
        }
    }
}
