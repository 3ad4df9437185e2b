/*
 * Builds the root of one orientation's overlay: a shade, a sheet with places for header, body and
 * service windows, and a hidden button over it all. Taps and the Escape key leave here as events,
 * and the overlay's states decide what they mean. Build has to run before the containers or the
 * button events are read, since it fills those fields. InputManager is switched on and off
 * together with this window.
 */
using System.Numerics;
using Game.UI;
using Platform;

namespace PellucorSDK;

public interface ICanvasWindow : IWindow
{
    UiEvent QuitButtonClickEvent { get; }
    UiEvent EcsapeButtonClickEvent { get; }
    UiEvent OverlayButtonClickEvent { get; }

    /// <summary>That button lies over all content, and cancels a sign-in that runs outside.</summary>
    void UpdateOverlayButtonVisibility(bool value);

    void UpdateBlackScreenVisibility(bool value);
}

/// <summary>The sheet on which all other windows lie, over the darkened game. A tap beside it quits.</summary>
public sealed class CanvasWindow(bool isPortrait) : Window, ICanvasWindow, IUpdate
{
    const float KeyboardLift = 260;

    Button quitButton = null!, overlayButton = null!;
    SceneObject blackScreen = null!;

    public UiRect HeaderContainer { get; private set; } = null!;
    public UiRect BodyContainer { get; private set; } = null!;
    public UiRect ServiceWindowsContainer { get; private set; } = null!;

    public UiEvent QuitButtonClickEvent => quitButton.Clicked;
    public UiEvent EcsapeButtonClickEvent { get; } = new();
    public UiEvent OverlayButtonClickEvent => overlayButton.Clicked;

    public void UpdateOverlayButtonVisibility(bool value) => overlayButton.Object.Active = value;
    public void UpdateBlackScreenVisibility(bool value) => blackScreen.Active = value;

    /// <summary>While a notice lies on top, only the notice gets the back key.</summary>
    public void Update()
    {
        // IsOpen turns false as soon as closing starts, while the object stays active for the
        // animation, so Escape does nothing during that time.
        if (!IsOpen || !Keys.WentDown(Key.Escape))
            return;

        // An opening notice moves itself to the end of its siblings, so the last open one is on
        // top: with two open, the first Escape dismisses only the later. A notice without a
        // visible close button still takes the key, and the states hear nothing of it.
        if (ServiceWindowsContainer.Children.Select(child => child.Object.Get<NoticeWindow>()).LastOrDefault(notice => notice is { IsOpen: true }) is { } top)
            top.Dismiss();
        else
            EcsapeButtonClickEvent.Raise();
    }

    protected internal override void Build(UiRect root)
    {
        root.Object.Add(new Canvas { SortingLayer = CanvasLayers.Loading, Order = -1, Reference = isPortrait ? new(1080, 1920) : new(1920, 1200) });
        quitButton = root.AddShade(0.72f).Object.Add<Button>();
        blackScreen = root.AddShade(1).Object;
        blackScreen.Active = false;

        var safeArea = root.AddPart("SafeArea").Fill();
        safeArea.Object.Add<SafeAreaPanel>();
        var lifted = safeArea.AddPart("Lifted").Fill();
        var keyboard = lifted.AddFlags(flags =>
        {
            // Either field is enough to lift the sheet, so it stays up at 260 when typing moves
            // from the address to the code, as long as one flag is set.
            var isTyping = flags.GetBool(ScreenKeyboardAnimator.ANIMATOR_PARAMETER_NAME_EMAIL_VISIBLE)
                || flags.GetBool(ScreenKeyboardAnimator.ANIMATOR_PARAMETER_NAME_CODE_VISIBLE);
            lifted.Anchored = new Vector2(0, isTyping ? KeyboardLift : 0);
        });
        lifted.Object.Add(new ScreenKeyboardAnimator { Animator = keyboard });

        var (size, headerHeight) = isPortrait ? (new Vector2(980, 1440), 170) : (new Vector2(1680, 1080), 140);
        var sheet = lifted.AddShape(OverlayLook.Ground, "orvell/sheet").Anchor(Alignment.Centre, 0, 0, size.X, size.Y);
        // The sheet catches taps on its empty areas. Otherwise they would reach the shade behind
        // it, which is the quit button.
        sheet.IsHitTarget = true;
        // The body gets what the header leaves: 1440 - 170 = 1270 units in portrait, 1080 - 140 =
        // 940 in landscape. The service container comes last and fills the whole sheet, so that
        // notices cover the header too.
        BodyContainer = sheet.Rect.AddPart("Body").Fill(top: headerHeight);
        HeaderContainer = sheet.Rect.AddPart("Head").AlongTop(0, headerHeight);
        ServiceWindowsContainer = sheet.Rect.AddPart("Service").Fill();

        overlayButton = root.AddPart("OverlayButton").Fill().AsButton();
        overlayButton.Object.Active = false;
        root.Animate(rising: sheet.Rect);
    }

    protected override void OnEnabled() => InputManager.Instance.Enabled = true;

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // The window can be disabled when there is no InputManager any more, so Instance is read
        // only after this check.
        if (InputManager.HasInstance())
            InputManager.Instance.Enabled = false;
    }
}
