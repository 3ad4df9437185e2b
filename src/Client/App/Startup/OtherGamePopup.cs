using Shared.Protocol.Identity;

namespace Game;

/// <summary>What the player is asked when this device has forgotten a game that was played on it and is not its own.</summary>
static class OtherGamePopup
{
    /// <summary>Closing the dialog brings it back, so that no game is given up by accident.</summary>
    public static void AskWhichGame(this NativePopupsController popups, PlayedGame other, Action onOther, Action onOwn)
    {
        var text = string.Format(ScriptLocalization.OtherGame_Text, SocialController.GetGameName(other.Name, other.Level));
        var popup = new NativePopupData(ScriptLocalization.OtherGame_Title, text) { OnDismissAction = () => popups.AskWhichGame(other, onOther, onOwn) };
        popup.AddAction(ScriptLocalization.LinkAccount_Restore, onOther);
        popup.AddAction(ScriptLocalization.OtherGame_Leave, onOwn);
        popups.ShowNativePopup(popup);
    }
}
