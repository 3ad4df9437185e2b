using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>How windows come and go, in real time: the whole view fades, and its body pops up out of its middle.</summary>
public sealed class WindowMotion : Component
{
    const float OpenSeconds = 0.25f, CloseSeconds = 0.15f, SmallestScale = 0.8f;

    static readonly AnimatorPlan plan = new(
        [
            new("Open", Clip.Make("WindowOpen", OpenSeconds, (view, time) => Open(view, time / OpenSeconds))),
            new("Close", Clip.Make("WindowClose", CloseSeconds, (view, time) => Close(view, time / CloseSeconds))),
        ],
        new(null, "Open", "Open"), new(null, "Close", "Close"));

    Transform? body;

    /// <summary>Gives a view its opening and closing.</summary>
    /// <param name="body">The part that grows. A shade behind it, or a view without a body, only fades.</param>
    public static void Add(SceneObject view, Transform? body)
    {
        if (view.Get<CanvasGroup>() == null)
            view.Add<CanvasGroup>();
        view.Add(new WindowMotion { body = body });
        view.Add(new Animator { Plan = plan, RealTime = true });
        view.Add<UIViewAnimatorComponent>();
    }

    static void Open(SceneObject view, float share) => Show(view, Ease.OutBack.At(share), MathF.Min(1, share * 2.5f));
    static void Close(SceneObject view, float share) => Show(view, 1 - Ease.OutCubic.At(share), 1 - share);

    static void Show(SceneObject view, float growth, float alpha)
    {
        var scale = float.Lerp(SmallestScale, 1, growth);
        view.Get<WindowMotion>()!.body?.LocalScale = new Vector3(scale, scale, 1);
        view.Get<CanvasGroup>()!.Alpha = alpha;
    }
}
