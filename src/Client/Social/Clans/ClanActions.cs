using Game.Net;
using Game.UI;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Views;
using Platform;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>The actions that several screens of the clans offer, with the questions and notices that go with them.</summary>
public sealed class ClanActions : Controller
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIController windows = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly ToastController toasts = null!;
    [Inject] readonly UIViewQueueController lobby = null!;
    [Inject] readonly UIOpenWindowsHandler openWindows = null!;

    /// <summary>The clan whose card was asked for last.</summary>
    ObjectId wanted;

    /// <summary>To be called before any action that needs the server. Without a connection it tells the player so.</summary>
    public bool CheckConnection()
    {
        if (!rpcController.Connected)
            errors.ShowNotificationNoNetwork();
        return rpcController.Connected;
    }

    public void Warn(string text) => uiConfig.InfoPopup.Open(new InfoPopupData { Title = ScriptLocalization.warning, Content = text, DisabelCloseBtn = true });

    /// <summary>
    /// Opens a clan's card, unless one is open. The members of another clan are fetched first; by the time they come, the player may have gone elsewhere
    /// or tapped another clan.
    /// </summary>
    public void ShowClanInfo(ClanInfoDto clan)
    {
        if (clans.IsMyClan(clan))
        {
            OpenClanInfo(clans.MyClanInfo!);
            return;
        }

        wanted = clan.Id;
        var stay = lobby.Stay;
        clans.SearchClanByIdDetailed(clan.Id).OnSuccess(answer =>
        {
            if (!stay.IsTerminated && wanted == clan.Id && !openWindows.HasOpenWindows && uiConfig.MainMenu.View is { ClanPage.IsOpened: true })
                OpenClanInfo(answer.Clan);
        });
    }

    public void CopyTag(ClanInfoDto clan)
    {
        Device.Clipboard = $"#{clan.Tag}";
        toasts.Show(ScriptLocalization.clan_tag_copy);
    }

    /// <summary>A player whom a leader removes from the clan meanwhile can't go on editing it.</summary>
    public void Edit()
    {
        if (clans.MyClanInfo is not { } clan || !CheckConnection())
            return;

        var form = uiConfig.ClanEditPopup.Open(new ClanEditData(clan));
        if (form != null)
            clans.OnSetClanInfo.Subscribe(form.Lifetime, _ => windows.CloseAll(UICloseParams.PopupAndWindowAndTopWindow));
    }

    /// <summary>Asks the player first.</summary>
    public void ExitClan()
    {
        if (clans.MyClanInfo is not { } clan || !CheckConnection())
            return;

        uiConfig.InfoPopup.Open(new InfoPopupData
        {
            Title = ScriptLocalization.clan_leave_up,
            Content = clans.MyMemberData?.MemberType != ClanMemberType.Leader ? ScriptLocalization.clan_leave_text
                : clan.Members.Count < 2 ? ScriptLocalization.clan_leave_last_error
                : ScriptLocalization.clan_leave_lead_error,
            ButtonOkColor = EButtonColor.Red,
            ButtonCancelColor = EButtonColor.Green,
            AcceptEvent = () =>
            {
                if (clans.IsMyClan(clan))
                    clans.SendClanLeaveRequest().Subscribe(_ => CheckConnection());
            },
        });
    }

    /// <summary>The popup beside a member's row or name; one at a time, and none for the player.</summary>
    public void OpenMemberActions(UiRect anchor, ProfileDto? profile)
    {
        if (profile != null && !clans.ItsMe(profile.CharacterId) && !uiConfig.ClanMemberActionPopup.IsInHistory)
            uiConfig.ClanMemberActionPopup.Open(new ClanMemberActionPopupData { Anhor = anchor, Profile = profile });
    }

    public void OpenProfile(ProfileDto? profile)
    {
        if (profile != null && !uiConfig.ProfileWindow.IsInHistory)
            uiConfig.ProfileWindow.Open(new ProfileWindowData(profile));
    }

    public void OpenCups(ClanDto clan)
    {
        if (!uiConfig.CupRewardsPopup.IsInHistory)
            uiConfig.CupRewardsPopup.Open(new CupRewardsPopupData(clan));
    }

    void OpenClanInfo(ClanDto clan)
    {
        if (!uiConfig.ClanInviteWindow.IsInHistory)
            uiConfig.ClanInviteWindow.Open(new ClanInviteWindowData { Clan = clan });
    }
}
