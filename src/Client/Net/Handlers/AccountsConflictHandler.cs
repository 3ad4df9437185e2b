namespace Game.Net;

/// <summary>If another device plays with the same account, the player decides how to go on, and the answer waits until then.</summary>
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
