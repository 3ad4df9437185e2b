/*
 * Builds the bar with the back button, the name, the address and the quit button, and hands clicks
 * on as events. It holds no logic of its own: the current state sets the address and the back
 * button. Both keep their last setting when the overlay moves on to another state, so a state that
 * needs something else must say so.
 */
using Game.UI;
using Platform;

namespace PellucorSDK;

public interface IHeaderWindow : IWindow
{
    UiEvent BackButtonClickEvent { get; }
    UiEvent QuitButtonClickEvent { get; }

    void UpdateEmail(string? email);
    void HideEmail();
    void ShowBackButton();
    void HideBackButton();
}

/// <summary>The service's name, who is signed in, and the ways back and out.</summary>
public sealed class HeaderWindow(bool isPortrait) : Window, IHeaderWindow
{
    Button backButton = null!, quitButton = null!;
    Label emailText = null!;
    AnimatedElement emailElement = null!;

    public UiEvent BackButtonClickEvent => backButton.Clicked;
    public UiEvent QuitButtonClickEvent => quitButton.Clicked;

    public void UpdateEmail(string? email)
    {
        // A null address still shows the element, only with empty text; HideEmail is what takes it
        // away.
        emailText.Text = email ?? "";
        emailElement.Show();
    }

    public void HideEmail() => emailElement.Hide();
    public void ShowBackButton() => backButton.Interactable = true;
    /// <summary>
    /// The button is only made unclickable; its object stays active and keeps its place.
    /// </summary>
    public void HideBackButton() => backButton.Interactable = false;

    protected internal override void Build(UiRect root)
    {
        root.Animate();
        root.AddShape(Colour.White, "orvell/head").Fill();
        root.AddPart("Line").AlongBottom(0, 3).Object.Add(new Image { Colour = OverlayLook.Line });
        backButton = root.AddGlyphButton("arrowLeft", restingAlpha: 0).Anchor(Alignment.Left, 24, 0, 112, 112);
        quitButton = root.AddGlyphButton("close").Anchor(Alignment.Right, -24, 0, 112, 112);

        var name = root.AddRow(16, Alignment.Centre).Anchor(Alignment.Centre, 0, isPortrait ? -4 : 0, 400, 64);
        name.AddGlyph("mark", OverlayLook.Accent).PreferredSize(64);
        name.AddText("Orvell ID", OverlayLook.Title with { Size = 46 });

        // Portrait puts the address on a line of its own at the bottom. In landscape it shares the
        // line with the quit button, which takes up 24 + 112 = 136 units from the right edge, so
        // an inset of 150 clears it.
        emailText = isPortrait
            ? root.AddName(OverlayLook.Small, Alignment.Centre).AlongBottom(12, 40, 140)
            : root.AddName(OverlayLook.Body, Alignment.Right).Anchor(Alignment.Right, -150, 0, 500, 60);
        emailElement = emailText.Rect.AsAnimatedElement();
    }
}
