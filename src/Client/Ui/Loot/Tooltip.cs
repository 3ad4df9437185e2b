using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Opens a bubble with the bound text when its element is tapped: <c>icon.Bind(new Tooltip(), () => Explanation)</c>.</summary>
public sealed class Tooltip : AValueBinder<string?>, ILocalised, IClicked
{
    string? text;

    /// <summary>
    /// The point of the element where the bubble stands, from its lower left. An x of 0.3 or 0.7 puts the
    /// arrow at the bubble's left or right end.
    /// </summary>
    public Vector2 Offset { get; init; } = new(0.5f);

    public Action? OnClick { get; set; }

    public void OnClicked(PointerInfo pointer)
    {
        var item = ToolTipItem.Create((UiRect)Canvas.Above(Transform)!.Transform, text ?? "");
        item.ShowToolTip((UiRect)Transform, Offset);
        OnClick?.Invoke();
        UiSound.Play(AudioId.Click);
    }

    protected override void Resolve()
    {
        (Object.Get<Graphic>() ?? Object.Add<Blank>()).IsHitTarget = true;
        base.Resolve();
    }

    protected override void Show(string? value) => text = value;
}

/// <summary>The bubble of a <see cref="Tooltip"/>. It goes with the next touch, with the back key, or with what it explains.</summary>
public sealed class ToolTipItem : Component, IUpdate
{
    /// <summary>A bubble that has to be moved keeps this distance from the screen's edge.</summary>
    const float AddOffset = 16;

    const float Width = 480, ArrowInset = 44, ArrowDepth = 36;

    UiRect body = null!, arrow = null!;
    UiRect? explained;

    internal static bool IsNewTouch => Keys.WentDown(Key.MouseLeft) || Fingers.Now.Exists(finger => finger.Phase == FingerPhase.Began);

    public static ToolTipItem Create(UiRect canvas, string text)
    {
        var root = canvas.AddPart("ToolTip").Fill();
        var body = root.AddPicture("panel/toast").Anchor(Alignment.Centre, 0, 0, Width, 0).Rect;
        body.Object.Add(new VerticalGroup { Padding = new Margins(36, 34, 36, 38) });
        body.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        body.AddText(text, Theme.Note, wraps: true);
        var arrow = body.AddPicture("bubble/tail").Anchor(Alignment.Bottom, 0, ArrowDepth, 64, 44).IgnoreLayout().Rect;
        return root.Object.Add(new ToolTipItem { body = body, arrow = arrow });
    }

    public void ShowToolTip(UiRect trigger, Vector2 offset)
    {
        explained = trigger;
        Canvas.UpdateAll();
        var side = offset.X switch { 0.3f => 0, 0.7f => 1, _ => 0.5f };
        body.Pivot = new(side, 0);
        SetArrowPosition(new(side, 0), new((1 - 2 * side) * ArrowInset, -ArrowDepth));

        var screen = (UiRect)Transform;
        var point = screen.FromScreen(Vector2.Transform(trigger.Local.Corner + trigger.Size * offset, trigger.ToScreen));
        body.Anchored = KeepOnScreen(point, screen.Size / 2 - body.Size / 2);
        body.LocalScale = new(1, 0, 1);
        Motions.Sequence().Then(Motions.Scale(body, new Vector3(1.15f, 1.15f, 1), 0.15f)).Then(Motions.Scale(body, 1, 0.1f)).On(MotionClock.Real);
    }

    public void SetArrowPosition(Vector2 anchor, Vector2 position)
    {
        arrow.Pivot = arrow.AnchorMin = arrow.AnchorMax = anchor;
        arrow.Anchored = position;
    }

    public void HideTooltip()
    {
        Object.Active = false;
        Scene.Destroy(Object);
    }

    public void Update()
    {
        if (IsNewTouch || Keys.WentDown(Key.Escape) || explained.Live() is not { Object.ActiveInScene: true })
            HideTooltip();
    }

    /// <summary>Only one correction applies: the vertical one, if there is one.</summary>
    static Vector2 KeepOnScreen(Vector2 point, Vector2 room) =>
        MathF.Abs(point.Y) > room.Y ? point with { Y = MathF.CopySign(room.Y - AddOffset, point.Y) }
        : MathF.Abs(point.X) > room.X ? point with { X = MathF.CopySign(room.X - AddOffset, point.X) }
        : point;
}
