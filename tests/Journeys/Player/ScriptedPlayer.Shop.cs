using Game.UI.Views;
using Platform;

namespace Journeys;

// The bank, the stand-in store and the stand-in video.
public sealed partial class ScriptedPlayer
{
    public const string CloseVideo = "Close early";

    /// <summary>Goes to the bank and taps the toggle with this picture.</summary>
    public void GoToBankTab(string icon)
    {
        GoTo(MenuPageType.Bank);
        Tap(icon, near: "ShopTabs");
    }

    /// <summary>Waits for the video that has been asked for, and lets it run to its end.</summary>
    public void WatchAdvert()
    {
        Until(() => Host.Offers(CloseVideo));
        Until(() => !Host.Offers(CloseVideo));
    }

    /// <summary>Waits for the store's dialog or the video, and taps its button.</summary>
    public void Answer(string button)
    {
        Until(() => Host.Offers(button));
        Tap(SystemWindow.Top!.Buttons[button]);
        Frames();
    }

    void Prepare(Account account)
    {
        Server.Prepare(DeviceId, account);
        if (!GetsOffersAtStart)
            Server.Prepare(DeviceId, Account.New.With(character => character.Offers.TriggerOfferData!.Offers.Clear()));
    }
}
