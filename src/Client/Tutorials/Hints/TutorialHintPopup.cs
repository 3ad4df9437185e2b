using Game.UI;
using Platform;

namespace Game.Tutorials;

public enum HintAlignment { Top = 0, Center = 1, Bottom = 2, BottomUpper = 3 }

public sealed record TutorialHintData(string Message)
{
    /// <summary>Runs when the hint has faded.</summary>
    public Action? OnClose { get; init; }

    /// <summary>The screen is darkened, and a tap anywhere closes the hint. Without it the hint takes no taps, and its owner closes it.</summary>
    public bool ShowBackground { get; init; } = true;

    public bool ShowOwl { get; init; } = true;
    public HintAlignment Alignment { get; init; } = HintAlignment.Center;

    /// <summary>A bare bubble that goes with the pointing hand.</summary>
    public static TutorialHintData Caption(string message, HintAlignment alignment = HintAlignment.Center) =>
        new(message) { ShowBackground = false, ShowOwl = false, Alignment = alignment };
}

/// <summary>One text of a tutorial, spoken by the owl or in a bare bubble. It moves in real time, since it stops the battle.</summary>
public sealed class TutorialHintPopup : APropertyBindableBehaviour
{
    public const string Path = "Prefabs/Tutorial/TutorialHintPopup";

    const float FadeSeconds = 0.3f, ShrinkSeconds = 0.3f, BubbleWidth = 980, BubbleHeight = 190;

    /// <summary>Covers a card of the result window, which would peep out on all sides of a smaller bubble.</summary>
    const float MiddleBubbleWidth = 1028, MiddleBubbleHeight = 256;

    /// <summary>Taps in this time were meant for what was there before.</summary>
    const float DeafSeconds = 0.6f;

    static readonly TextStyle speech = Theme.Paper with { Size = 44 };

    TutorialHintData data = null!;
    Lifetime.Definition definition = null!;
    CanvasGroup group = null!;
    UiRect owlPopup = null!, bubblePopup = null!;
    bool isClosing;

    public string Text => data.Message;
    public bool ShowBackground => data.ShowBackground;
    public bool CanBeTapped { get; private set => Change(ref field, value); }

    UiRect Shown => data.ShowOwl ? owlPopup : bubblePopup;

    public void Open(Lifetime.Definition hintDefinition, TutorialHintData hint)
    {
        definition = hintDefinition;
        data = hint;
        definition.Lifetime.AddAction(ClosePopup);
        Place(Shown);
        Shown.Object.Active = true;
        MakeBindReadyAndRebindAll();

        Shown.PopUp();
        Motions.Fade(group, 1, FadeSeconds / 2).On(MotionClock.Real);
        UiSound.Play(AudioId.Inventory_info);
        if (ShowBackground)
            StartRoutine(AwaitReading());
    }

    public void ClosePopup()
    {
        if (isClosing || this.Live() is not { ActiveAndEnabled: true })
            return;

        isClosing = true;
        CanBeTapped = false;
        StartRoutine(Close());
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add(new Canvas { SortingLayer = CanvasLayers.Interface, Order = TutorialHandComponent.HintOrder });
        group = root.Object.Add(new CanvasGroup { Alpha = 0 });

        var shade = root.AddShade(0.5f).Tag(ElementType.TutorialPopupBackground).ShowIf(() => ShowBackground);
        shade.Object.Add<PointerEvents>().Clicked.Wire(_ => OnTap());
        shade.Object.Add<EnterAnswer>();

        BuildOwl(owlPopup = root.AddPart("Owl").Anchor(Alignment.Centre, 0, 0, 1020, 480));
        AddBubble(bubblePopup = root.AddPart("Bubble").Anchor(Alignment.Centre, 0, 0, BubbleWidth, BubbleHeight), "tutorial/bubble", margin: 48);
        owlPopup.Object.Active = bubblePopup.Object.Active = false;
    }

    /// <summary>
    /// A text in the middle must not cover what it explains: a battle's room, loot and buttons. An owl that comes with the hand stands lower,
    /// nearer to the dock.
    /// </summary>
    void Place(UiRect popup)
    {
        if (data is { ShowOwl: false, Alignment: HintAlignment.Center })
        {
            popup.SetSize(0, MiddleBubbleWidth);
            popup.SetSize(1, MiddleBubbleHeight);
        }
        var edge = popup.Size.Y / 2 + 190;
        var (anchor, up) = data.Alignment switch
        {
            HintAlignment.Top => (1f, -edge),
            HintAlignment.Center when ShowBackground => (0.5f, 540),
            HintAlignment.Center => (0.5f, data.ShowOwl ? -220 : 48),
            HintAlignment.BottomUpper when !data.ShowOwl => (0.5f, -410),
            _ => (0f, edge),
        };
        popup.AnchorMin = popup.AnchorMax = new(0.5f, anchor);
        popup.Anchored = new(0, up);
    }

    void BuildOwl(UiRect stage)
    {
        AddBubble(stage.AddPart("Speech").Place(300, 0, 720, 290), "tutorial/speech", margin: 70);
        var owl = stage.AddPart("Figure").Place(-8, 40, 340, 400);
        owl.Floats(0, 7, 2.6f);
        TutorialOwl.Add(owl);
    }

    void AddBubble(UiRect place, string sprite, float margin)
    {
        place.AddPicture(sprite).Fill();
        place.AddText(() => Text, speech, wraps: true).Fill(margin, 22, 44, 30);
        var next = place.AddPart("Next").AlongBottom(-78, 60, margin: 70).ShowIf(() => CanBeTapped);
        next.AddPill(() => ScriptLocalization.TapToContinue, Theme.Number).Anchor(Alignment.Centre, 0, 0, 0, 60).Pulses();
    }

    void OnTap()
    {
        if (!CanBeTapped)
            return;

        UiSound.Play(AudioId.Click);
        ClosePopup();
    }

    IEnumerator<Wait> AwaitReading()
    {
        yield return Wait.RealSeconds(DeafSeconds);
        CanBeTapped = !isClosing;
    }

    IEnumerator<Wait> Close()
    {
        Motions.KillAll(Shown);
        Motions.Scale(Shown, 0, ShrinkSeconds).Ease(Ease.InBack).On(MotionClock.Real);
        yield return Wait.RealSeconds(ShrinkSeconds);
        Motions.Fade(group, 0, FadeSeconds).On(MotionClock.Real);
        yield return Wait.RealSeconds(FadeSeconds);
        Guard.Run(() => data.OnClose?.Invoke());
        definition.Terminate();
        Scene.Destroy(Object);
    }
}
