using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

public sealed class ClanInviteWindowData : UIData
{
    public required ClanDto Clan;
}

/// <summary>A clan's card: all about it, and the way in or out.</summary>
public sealed class ClanInviteWindow : UIView<ClanInviteWindowData>, IUIFullScreen
{
    const float ShelfRoom = ClanCupShelf.Height + 20;

    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly ToastController toasts = null!;
    [Inject] readonly UserModel user = null!;

    /// <summary>The player's own is always the latest record.</summary>
    public ClanDto Clan => IsMyClan ? clans.MyClanInfo! : Data!.Clan;

    public bool IsMyClan => clans.IsMyClan(Data!.Clan);
    public bool CanEdit => IsMyClan && clans.CanEdit;
    public bool RequestSended => Request != null;
    public string RequestText => Clan.AccessType == ClanAccessType.Private ? ScriptLocalization.join_invite : ScriptLocalization.join;

    public string RequestAlreadySendedText =>
        Request is { } request
            ? $"{ScriptLocalization.clan_request_sent} {(request.ExpireAt - Game.ServerTime).ToTimeStringShort(TypeFormatTime.Days, 2)}"
            : "";

    ClanJoinDto? Request => clans.MyClanJoinStatus.Find(request => request.ClanId == Clan.Id);

    public void SendRequest()
    {
        if (SpinnerActive || !actions.CheckConnection())
            return;

        if (clans.InClan)
            actions.Warn(ScriptLocalization.CLAN_MEMBER_EXISTS);
        else if (user.Power.Current < Clan.RequiredPower)
            toasts.Show(ScriptLocalization.DOESNT_MEET_REQUIREMENTS);
        else
            Join();
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddBareWindowFrame(ClanPieces.Accent, PageFrames.TopBarHeight + ClanHeader.Height + 20, lightX: 160, lightY: 300);
        var header = frame.Top.AddPart<ClanHeader>().AlongBottom(10, ClanHeader.Height);
        header.Bind(() => Clan, clan => header.Init(clan, highlighting: false));

        frame.Body.AddText(() => ScriptLocalization.Clan_Members, Theme.Heading, Alignment.Left).Place(20, 18, 400, ClanCupShelf.Height);
        frame.Body.AddPart<ClanCupShelf>().Anchor(Alignment.TopRight, -28, 18, ClanCupShelf.Width, ClanCupShelf.Height).Bind(() => Clan);
        frame.Body.AddPart("Members").Fill(top: ShelfRoom).AddRecyclingList(
            () => ClanMemberItem.ByPower(Clan), (ClanMemberItem row, (ClanMemberDto Member, int Number) item) =>
                row.Init(item.Member, item.Number), spacing: 12);

        var footer = frame.Footer;
        footer.AddButton(EButtonColor.Gold, () => RequestText, SendRequest).ShowIf(() => !IsMyClan && !RequestSended).EnableIf(() => !SpinnerActive);
        footer.AddText(() => RequestAlreadySendedText, Theme.Number, wraps: true).PreferredSize(640).ShowIf(() => RequestSended);
        footer.AddButton(EButtonColor.Blue, () => ScriptLocalization.Button_Edit, () => actions.Edit(), "glyph/pencil").ShowIf(() => CanEdit);
        footer.AddIconButton(EButtonColor.Red, "glyph/exitRun", () => actions.ExitClan()).Named("Leave").ShowIf(() => IsMyClan);
    }

    protected override void OnOpen()
    {
        clans.OnClanJoinStatusChange.Subscribe(Lifetime, _ => RebindAll());
        clans.OnClanChange.Subscribe(Lifetime, _ => RebindAll());
        clans.OnClanLeft.Subscribe(Lifetime, CloseSelf);

        // The server sends no flag when a clan refuses an applicant, or when members come and go.
        if (RequestSended)
            clans.GetAllMyRequest();
        else if (IsMyClan)
            clans.GetMyClanInfo();
        StartRoutine(CountDown());
    }

    void Join()
    {
        ActivateSpinner();
        clans.SendClanJoinRequest(Clan.Id).Subscribe(answer =>
        {
            if (ContentLifetime.IsTerminated)
                return;

            ResetSpinner();
            if (answer.IsSuccess && IsMyClan)
                CloseSelf();
        });
    }

    IEnumerator<Wait> CountDown()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            RaisePropertyChanged(nameof(RequestAlreadySendedText));
            RaisePropertyChanged(nameof(RequestSended));
        }
    }
}
