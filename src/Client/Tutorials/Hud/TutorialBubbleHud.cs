using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>The two rules of steering, in the lower corners. The one that holds at the moment is lit.</summary>
public sealed class TutorialBubbleHud : UIView, IUIOverlay
{
    const float DimAlpha = 0.55f, Width = 340, Height = 116;

    [Inject] readonly GlobalTouchController touches = null!;
    [Inject] readonly IUiControl uiControl = null!;

    public bool IsHolding { get; private set => Change(ref field, value); }
    public bool IsCovered { get; private set => Change(ref field, value); }

    protected override void Build(UiRect root)
    {
        var rules = root.AddPart("Rules").Fill().ShowIf(() => !IsCovered);
        AddRule(rules, "tutorial/mouse-held", () => ScriptLocalization.IntroTutorMove02_Text, litWhileHolding: true).Anchor(Alignment.BottomLeft, 24, -28, Width, Height);
        AddRule(rules, "tutorial/mouse-free", () => ScriptLocalization.IntroTutorMove03_Text, litWhileHolding: false).Anchor(Alignment.BottomRight, -24, -28, Width, Height);
    }

    protected override void OnOpen()
    {
        touches.OnDown.Subscribe(Lifetime, _ => IsHolding = true);
        touches.OnUp.Subscribe(Lifetime, _ => IsHolding = false);
        uiControl.OnActiveWindowsChanged.Subscribe(Lifetime, hasWindows => IsCovered = hasWindows);
    }

    UiRect AddRule(UiRect parent, string picture, Func<string> text, bool litWhileHolding)
    {
        var rule = parent.AddPicture("panel/card").Rect;
        rule.AddIcon(picture, 56, 54, 84);
        rule.AddText(text, Theme.Label, Alignment.Left, wraps: true).Fill(104, 10, 16, 16);
        var group = rule.Object.Add<CanvasGroup>();
        rule.Bind(() => IsHolding, isHolding => group.Alpha = isHolding == litWhileHolding ? 1 : DimAlpha);
        return rule;
    }
}
