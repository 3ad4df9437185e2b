using System.Numerics;

namespace Platform.Effects;

/// <summary>The root of an effect. It holds what only the game knows: where its lines end, whom its particles fly to, what it shakes.</summary>
public sealed class Effect : Component
{
    /// <summary>Where its lines end, in the world; they begin at the effect itself.</summary>
    public Vector3? End { get; set; }

    /// <summary>How many seconds its timed parts take; 0 for as many as they were written with.</summary>
    public float Countdown { get; set; }

    /// <summary>The object that its seeking particles fly to.</summary>
    public Transform? Target
    {
        get;
        set
        {
            field = value;
            var all = new List<Particles>();
            Object.GetAll(all, Find.Children | Find.Inactive);
            foreach (var particles in all)
                particles.Goal = value;
        }
    }

    /// <summary>Whether all its parts run on real time instead of the game's, and so go on over a paused battle.</summary>
    public bool RealTime
    {
        get;
        set
        {
            field = value;
            var parts = new List<Component>();
            Object.GetAll(parts, Find.Children | Find.Inactive);
            foreach (var part in parts)
            {
                (part as Particles)?.RealTime = value;
                (part as Trail)?.RealTime = value;
            }
        }
    }

    internal float FrameTime => RealTime ? Clock.RealFrameTime : Clock.FrameTime;

    /// <summary>What trembles when the effect has a shake: the camera, or what carries it.</summary>
    public Transform? Shaken { get; set; }
}
