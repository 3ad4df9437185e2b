/*
 * Holds the loading window and the two notices, one for a server error and one for a lost
 * connection. The classes build their parts, show what they are given and expose clicks; the
 * notice controllers open them, fill them in and close them. NoticeWindow adds what the notices
 * share: the newest lies on top, and the back key can stand in for the close button.
 */
using Game;
using Game.UI;
using Platform;

namespace PellucorSDK;

public sealed class LoadingWindow : Window
{
    protected internal override void Build(UiRect root)
    {
        root.Animate();
        root.AddGlyph("mark", OverlayLook.Accent).Anchor(Alignment.Centre, 0, 0, 150, 150);
        root.AddSpinner(OverlayLook.Line).Anchor(Alignment.Centre, 0, 0, 280, 280);
    }
}

/// <summary>A card on top of all other windows, which the player must answer.</summary>
public abstract class NoticeWindow : Window
{
    public UiEvent CloseButtonClickEvent => CloseButton.Clicked;

    /// <summary>
    /// Each subclass must set this in Build, because the click event and Dismiss use it without a
    /// check.
    /// </summary>
    protected Button CloseButton { get; set; } = null!;

    public override void Open()
    {
        // Done before base.Open(), which returns early for a window that is already open, so such
        // a notice still comes to the front. CanvasWindow relies on this order to find the topmost
        // notice.
        Transform.MoveLast();
        base.Open();
    }

    /// <summary>Does what its close button does, if it shows one.</summary>
    public void Dismiss()
    {
        // When the button is hidden, as in a connection notice that can't be cancelled, the back
        // key has no effect.
        if (CloseButton.Object.Active)
            CloseButtonClickEvent.Raise();
    }
}

public interface IErrorWindow : IWindow
{
    UiEvent CloseButtonClickEvent { get; }

    void UpdateText(int errorCode, string? message);
}

public sealed class ErrorWindow : NoticeWindow, IErrorWindow
{
    public const string LOCALIZATION_KEY_TITLE_FMT = "ErrorWindow.Title.ErrorCode{0}", LOCALIZATION_KEY_DESCIPTION_FMT = "ErrorWindow.Description.ErrorCode{0}";
    public const string LOCALIZATION_KEY_UNKNOWN_TITLE = "ErrorWindow.Title.Unknown", LOCALIZATION_KEY_UNKNOWN_DESCIPTION = "ErrorWindow.Description.Unknown";

    Label title = null!, description = null!;

    /// <summary>With the code 0, the server's message is the whole text. With some other codes, it is a number that the text contains.</summary>
    public void UpdateText(int errorCode, string? message)
    {
        var texts = LocalizationManager.Instance;
        // For code 7 the title key is "ErrorWindow.Title.ErrorCode7". If that text exists, the
        // server's message fills its {0}, and a null message leaves the place empty. If not, the
        // unknown text is used with 7 in its {0}. The "is var key" part is always true and only
        // names the key.
        string TextOf(string keyFormat, string unknownKey) =>
            string.Format(keyFormat, errorCode) is var key && texts.HasKey(key)
                ? string.Format(texts.GetText(key), message)
                : string.Format(texts.GetText(unknownKey), errorCode);

        title.Text = TextOf(LOCALIZATION_KEY_TITLE_FMT, LOCALIZATION_KEY_UNKNOWN_TITLE);
        // Only the description treats 0 specially; the title for 0 goes through the same lookup as
        // for other codes.
        description.Text = errorCode == 0 ? message ?? "" : TextOf(LOCALIZATION_KEY_DESCIPTION_FMT, LOCALIZATION_KEY_UNKNOWN_DESCIPTION);
    }

    protected internal override void Build(UiRect root)
    {
        var card = root.AddNotice("exclamationThick");
        title = card.AddText("", OverlayLook.Title, wraps: true);
        description = card.AddText("", OverlayLook.Body, wraps: true);
        description.Literal = true;
        card.AddPart("Gap").PreferredSize(height: 0);
        CloseButton = card.AddAction(ButtonWeight.Main, "ErrorWindow.Close");
    }
}

public interface INoConnectionWindow : IWindow
{
    UiEvent RetryButtonClickEvent { get; }
    UiEvent CloseButtonClickEvent { get; }

    void SetCancelable(bool value);
}

public sealed class NoConnectionWindow : NoticeWindow, INoConnectionWindow
{
    Button retryButton = null!;

    public UiEvent RetryButtonClickEvent => retryButton.Clicked;

    /// <summary>
    /// The window is reused and keeps the last value, so this has to be set at each showing.
    /// </summary>
    public void SetCancelable(bool value) => CloseButton.Object.Active = value;

    protected internal override void Build(UiRect root)
    {
        var card = root.AddNotice("wifiOff");
        card.AddTerm("NoConnection.Title", OverlayLook.Title);
        card.AddTerm(OwnServer.Current == null ? "NoConnection.Text" : "NoConnection.OwnServer", OverlayLook.Body);
        card.AddPart("Gap").PreferredSize(height: 0);
        var buttons = card.AddActionRow();
        CloseButton = buttons.AddAction(ButtonWeight.Plain, "NoConnection.Close");
        retryButton = buttons.AddAction(ButtonWeight.Main, "NoConnection.Retry");
    }
}
