using System.Numerics;
using Platform;

namespace Game.Core;

/// <summary>Runs a shake and a jump once on a passing object, so that the first real ones do not make a frame late.</summary>
public static class TweenEngineWarmUp
{
    public static void DoForceJit()
    {
        var passing = new SceneObject("WarmUp");
        var seconds = 1f / Clock.Frame;
        Motions.Shake(passing.Transform, seconds, new Vector3(0.1f), 1, 1);
        Motions.Jump(passing.Transform, Vector3.One, 1, 1, seconds).Completed(() => Scene.Destroy(passing));
    }
}
