using System.Numerics;
using Platform;

namespace Game.Tutorials;

/// <summary>The owl who speaks the hints. She waves her wing towards her words, and blinks.</summary>
public sealed class TutorialOwl : Component, IUpdate
{
    const float WaveSeconds = 1.5f, WaveDegrees = 9, BlinkInterval = 2.9f, BlinkSeconds = 0.14f;

    UiRect wing = null!;
    SceneObject lids = null!;

    /// <summary>Her three sprites are drawn in one box, of 170 by 200.</summary>
    public static void Add(UiRect place)
    {
        var wing = place.AddPicture("tutorial/owl-wing").Fill().Rect;
        wing.Pivot = new(0.72f, 0.45f);
        place.AddPicture("tutorial/owl").Fill();
        place.Object.Add(new TutorialOwl { wing = wing, lids = place.AddPicture("tutorial/owl-lids").Fill().Object });
    }

    public void Update()
    {
        var degrees = WaveDegrees * MathF.Sin(Clock.RealNow * MathF.Tau / WaveSeconds);
        wing.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
        lids.Active = Clock.RealNow % BlinkInterval < BlinkSeconds;
    }
}
