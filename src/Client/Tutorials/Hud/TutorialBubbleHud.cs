using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>The two rules of steering, in the lower corners. They give way to a hero who runs, and come back when she rests for long.</summary>
public sealed class TutorialBubbleHud : UIView, IUIOverlay
{
    const float FadeTime = 1, FadeDelay = 3, Width = 380, Height = 116;

    [Inject] readonly IUiControl uiControl = null!;

    CanvasGroup rules = null!;
    bool isDisabled;

    public bool IsCovered { get; private set => Change(ref field, value); }

    public void FadeOut() => Fade(0);

    public void FadeIn()
    {
        if (!isDisabled)
            Fade(1).Delay(FadeDelay);
    }

    /// <summary>The hero can steer: the rules go for good.</summary>
    public void Disable()
    {
        isDisabled = true;
        FadeOut();
    }

    protected override void Build(UiRect root)
    {
        var both = root.AddPart("Rules").Fill().ShowIf(() => !IsCovered);
        rules = both.Object.Add<CanvasGroup>();
        AddRule(both, "tutorial/mouse-held", () => ScriptLocalization.IntroTutorMove02_Text).Anchor(Alignment.BottomLeft, 24, -28, Width, Height);
        AddRule(both, "tutorial/mouse-free", () => ScriptLocalization.IntroTutorMove03_Text).Anchor(Alignment.BottomRight, -24, -28, Width, Height);
    }

    protected override void OnOpen() => uiControl.OnActiveWindowsChanged.Subscribe(Lifetime, hasWindows => IsCovered = hasWindows);

    static UiRect AddRule(UiRect parent, string picture, Func<string> text)
    {
        var rule = parent.AddPicture("panel/card").Rect;
        rule.AddIcon(picture, 56, 54, 84);
        rule.AddText(text, Theme.Label, Alignment.Left, wraps: true).Fill(104, 10, 16, 16);
        return rule;
    }

    Motion Fade(float alpha)
    {
        Motions.KillAll(rules);
        return Motions.Fade(rules, alpha, FadeTime);
    }
}
