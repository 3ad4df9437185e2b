using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views.Overlay;

/// <param name="timeActivity">Seconds of real time after which it closes by itself; 0 is never.</param>
public sealed class BlockerTouchOverlayData(float timeActivity) : UIData
{
    public float TimeActivity => timeActivity;
}

/// <summary>Stops all touches while it is open.</summary>
public sealed class BlockerTouchOverlay : UIView<BlockerTouchOverlayData>
{
    protected override void Build(UiRect root) => root.Object.Add<Blank>();

    protected override void OnOpen()
    {
        if (Data is { TimeActivity: > 0 })
            StartRoutine(CloseAfter(Data.TimeActivity));
    }

    IEnumerator<Wait> CloseAfter(float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        CloseSelf();
    }
}
