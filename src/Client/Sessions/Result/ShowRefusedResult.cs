using Game.Sessions;

namespace Game.UI.Views;

/// <summary>Tells of a result that the server didn't take: at once in the menu, or after the next start.</summary>
public sealed class ShowRefusedResult : LobbyStep
{
    [Inject] readonly SessionLootDepositController deposits = null!;

    protected override void OnInitialize() => deposits.OnRefused.Subscribe(Lifetime, () => Queue.RunOnceInMenu(Show));

    protected override void Show()
    {
        if (!deposits.HasRefused)
            return;

        Views.InfoPopup.Open(new InfoPopupData
        {
            Title = ScriptLocalization.warning,
            Content = ScriptLocalization.SessionResult_Refused,
            DisabelCloseBtn = true,
        });
        deposits.ForgetRefused();
    }
}
