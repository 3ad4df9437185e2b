/*
 * Animates a view by code: Open and Close turn a clip's time into a scale and an opacity, and Show
 * writes them to the view. The plan is shared by all views, and UIViewAnimatorComponent starts its
 * clips, finding them by "open" and "close" in their names.
 */
using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>How windows come and go: they grow out of their middle and fade, in real time.</summary>
public static class WindowMotion
{
    const float OpenSeconds = 0.28f, CloseSeconds = 0.16f;

    static readonly AnimatorPlan plan = new(
        [new("Open", Clip.Make("WindowOpen", OpenSeconds, Open)), new("Close", Clip.Make("WindowClose", CloseSeconds, Close))],
        new(null, "Open", "Open"), new(null, "Close", "Close"));

    /// <summary>Gives a view's root its opening and closing.</summary>
    public static void AddWindowMotion(this SceneObject view)
    {
        // Show and UIViewAnimatorComponent both use this group, and the latter looks for it and
        // the animator when it wakes, so it is added last.
        if (view.Get<CanvasGroup>() == null) view.Add<CanvasGroup>();
        view.Add(new Animator { Plan = plan, RealTime = true });
        view.Add<UIViewAnimatorComponent>();
    }

    static void Open(SceneObject view, float time)
    {
        var share = time / OpenSeconds;
        // Grows from 0.7 to 1, swinging a little past 1 on the way; opacity is full at half time,
        // after 0.14 seconds.
        Show(view, 0.7f + 0.3f * Ease.OutBack.At(share), MathF.Min(1, share * 2));
    }

    static void Close(SceneObject view, float time)
    {
        var share = time / CloseSeconds;
        // Ends at scale 0.85 and opacity 0; halfway they are 0.9625 and 0.5.
        Show(view, 1 - 0.15f * Ease.InQuad.At(share), 1 - share);
    }

    static void Show(SceneObject view, float scale, float alpha)
    {
        view.Transform.LocalScale = new Vector3(scale, scale, 1);
        view.Get<CanvasGroup>()!.Alpha = alpha;
    }
}
