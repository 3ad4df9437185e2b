using Platform;

namespace Game.UI;

/// <summary>How far it is to the next level-up: a bar, and in dungeons also a dot for each stage on the way.</summary>
public sealed class SkillProgressComponent : APropertyBindableBehaviour
{
    const int MaxDots = 4;
    const float DotSize = 42;

    Bar progress = null!;

    /// <summary>Whether the dots show.</summary>
    public bool IsVisible { get; set; }

    public int Current { get; private set; }
    public int Total { get; private set; }

    bool IsShown { get; set; }

    /// <param name="total">0 when no level-up is to come.</param>
    public void Set(int current, int total)
    {
        var share = total > 0 ? (float)current / total : 1;
        if (share > progress.Value)
            progress.MoveTo(share);
        else
            progress.Value = share;

        Total = Math.Clamp(total, 0, MaxDots);
        Current = Math.Clamp(current, 0, Total);
        IsShown = IsVisible;
        MakeBindReadyAndRebindAll();
    }

    public void Hide()
    {
        IsShown = false;
        RebindAll();
    }

    protected override void Build(UiRect root)
    {
        progress = root.AddBar("blue").AlongTop(34, 50);
        var dots = root.AddRow(16, Alignment.Centre).AlongTop(92, DotSize).ShowIf(() => IsShown);
        foreach (var dot in Enumerable.Range(0, MaxDots))
            dots.AddPicture(() => Sprite.Of(dot < Current ? "dot/gold" : "dot/gray")).PreferredSize(DotSize).ShowIf(() => dot < Total);
    }
}
