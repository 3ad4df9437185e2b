using Game.Worlds.Components.Enemies;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Finds a figure's clips, and the speed at which their blow falls on the tick that the engine has named.</summary>
static class ClipTiming
{
    /// <summary>The mark of the blow in a clip, and the animator's parameter for the speed of such clips.</summary>
    public const string PrepareToAttack = nameof(AnimFloatEnemy.PrepareToAttack);

    /// <summary>The first clip whose name ends with the trigger's.</summary>
    public static Clip? FindClip(this Animator animator, string trigger)
    {
        foreach (var clip in animator.Clips)
            if (clip.Name.EndsWith(trigger, StringComparison.Ordinal))
                return clip;
        return null;
    }

    /// <summary>The first clip whose name ends with the trigger's; an error is logged when there is none.</summary>
    public static Clip? FindClipOrLog(this Animator animator, string trigger)
    {
        var clip = animator.FindClip(trigger);
        if (clip == null)
            Log.Write(LogType.Error, $"Clip not found!! Check clip name {trigger.ToUpperInvariant()} in animator controller {animator.Object.Name}");
        return clip;
    }

    /// <summary>The speed at which the clip reaches its mark, or its end when it has none, after so many ticks.</summary>
    public static float SpeedFor(this Clip clip, int ticks, int ticksPerSecond)
    {
        var mark = clip.Events.Find(static said => said.Argument is PrepareToAttack)?.Time ?? clip.Length;
        return mark / (ticks / (float)ticksPerSecond) * clip.FrameRate / ticksPerSecond;
    }
}
