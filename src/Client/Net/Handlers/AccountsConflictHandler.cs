namespace Game.Net;

/// <summary>Two games play one account: the player decides, and the answer waits until then.</summary>
public sealed class AccountsConflictHandler : Handler
{
    [Inject] readonly ServicePopupController popups = null!;

    public override async Task<Response> OnReceive(Response response)
    {
        if (response.ResponseCode == ResponseStatusCode.Conflict)
            await popups.ShowConflictPopup();
        return response;
    }
}
