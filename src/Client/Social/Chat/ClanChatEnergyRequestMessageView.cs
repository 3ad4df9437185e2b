using Game.Assets.Scripts.Extensions;
using Game.Net;
using Game.UI;
using Game.UI.Views;
using Platform;
using Settings.Game;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>A request for energy: how much has come together, and for others' requests the button that gives.</summary>
public sealed class ClanChatEnergyRequestMessageView : AChatMessageView
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserClanEnergyController energy = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool ShowDonateButton => Line.ChatMessageKind == ChatMessageKind.ClanEnergyNeedMessage;
    public bool HasDonated => Line.EnergyNeed?.DonatorIds.Contains(authorization.CharacterId.Current) == true;
    public bool CanDonate => ShowDonateButton && Line.EnergyNeed?.Donated < Need && !HasDonated && rpcController.Connected;

    int Need => settings.Constants.ClanEnergyRequestNeedValue;

    public void OnDonateClick()
    {
        if (!actions.CheckConnection())
            return;

        if (!energy.DonateEnergy(Line.SenderId))
        {
            var text = ErrorCode.NotEnoughEnergy.ToLocalizedString();
            uiConfig.InfoPopup.Open(new InfoPopupData { Title = ScriptLocalization.Error_Title, Content = text, DisabelCloseBtn = true });
            return;
        }

        // The server's list comes only with the next poll, and a second tap until then would be refused.
        Line.EnergyNeed?.DonatorIds.Add(authorization.CharacterId.Current);
        RebindAll();
    }

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(() => !ShowDonateButton ? RowState.Own : CanDonate ? RowState.Ready : RowState.Plain, height: 190);
        ((UiRect)AddSenderAvatar(row, 132).Transform).AddIcon("currency/energy", 120, 112, 68);

        var title = row.AddRowTitle(() => SenderName, isLiteral: true);
        title.Object.Get<LineGroup>()!.Spacing = 4;
        title.AddText(() => ScriptLocalization.Chat_NeedsEnergy, Theme.Note, Alignment.Left).PreferredSize(height: 42);
        title.AddProgressBar(() => (Line.EnergyNeed?.Donated ?? 0, Need));

        var end = row.AddPart("End").PreferredSize(260, 104).ShowIf(() => ShowDonateButton);
        end.AddPicture("mark/done").Anchor(Alignment.Centre, 0, 0, 84, 84).ShowIf(() => HasDonated);
        end.AddButton(EButtonColor.Green, () => $"{ScriptLocalization.Chat_GiveEnergy} {settings.Constants.ClanEnergyRequestDonateValue}", OnDonateClick,
            "currency/energy", Theme.Number)
            .Named("Give").Fill().ShowIf(() => !HasDonated).EnableIf(() => CanDonate);
    }
}
