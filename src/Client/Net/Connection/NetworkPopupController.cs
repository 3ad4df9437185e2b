namespace Game.Net;

/// <summary>Shows a spinner while a call is tried again; once it has failed for good, asks the player how to go on.</summary>
public sealed class NetworkPopupController : Controller
{
    [Inject] readonly LostPackageController lostPackages = null!;
    [Inject] readonly ServicePopupController popups = null!;
    [Inject] readonly ServiceSpinnerController spinner = null!;
    [Inject] readonly FirstStartController firstStart = null!;
    [Inject] readonly Game game = null!;

    public void Resend()
    {
        lostPackages.ResendLast();
        spinner.Show();
    }

    /// <summary>The check of a first start has popups of its own, so these wait for it.</summary>
    protected override void OnInitialize() => firstStart.ExecuteOnReady(Lifetime, Watch);

    void Watch()
    {
        lostPackages.OnPacketResult.Subscribe(Lifetime, _ => spinner.CloseCurrentPopup());
        lostPackages.OnPacketFailure.Subscribe(Lifetime, OnFailure);
        if (lostPackages.HasPendingFailure)
            lostPackages.ResendLast();
    }

    void OnFailure(WebRemoteChannel.Packet packet)
    {
        if (!packet.Failed)
        {
            spinner.Show();
            return;
        }

        spinner.CloseCurrentPopup();
        if (game.IsReady)
            popups.ShowPacketLostPopup(Resend, game.Restart);
        else
            popups.ShowNoInternetPopup();
    }
}
