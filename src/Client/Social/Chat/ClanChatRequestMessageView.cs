using Game.Net;
using Game.UI;
using Game.Utils.ExtensionMethods;
using Platform;
using Shared.Types;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>Somebody who asks to join, with the two answers.</summary>
public sealed class ClanChatRequestMessageView : AChatMessageView
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly UIErrorMessageController errors = null!;

    public bool HaveRights => clans.MyMemberData?.MemberType > ClanMemberType.Warrior;

    public bool CanAnswer => !Line.IsAnswered;

    public void OnAcceptClick() => Answer(clans.SendClanAcceptRequest);
    public void OnRejectClick() => Answer(clans.SendClanRejectRequest);
    public void OnProfileClick() => actions.OpenProfile(Line.Sender);

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(() => HaveRights ? RowState.Ready : RowState.Plain, height: 216);
        var portrait = AddSenderAvatar(row, 132);
        portrait.OnTap(OnProfileClick);
        ((UiRect)portrait.Transform).AddBadge("violet", "", 118, 116).Bind(() => $"{Line.Sender?.Level}");

        var title = row.AddRowTitle(() => SenderName, isLiteral: true);
        title.AddText(() => ScriptLocalization.Chat_WantsToJoin, Theme.Note, Alignment.Left).PreferredSize(height: 38);
        title.AddRow(0).AddStat(ClanPieces.PowerIcon, () => Line.Sender?.Power.ToCommaString(), 180);

        var answers = row.AddColumn(8).PreferredSize(260).MuteIf(() => !HaveRights);
        answers.AddButton(EButtonColor.Green, () => ScriptLocalization.Chat_LetIn, OnAcceptClick, style: Theme.Label)
            .PreferredSize(260, 86).EnableIf(() => CanAnswer).IgnoreHurry();
        answers.AddButton(EButtonColor.Red, () => ScriptLocalization.Chat_TurnDown, OnRejectClick, style: Theme.Label)
            .PreferredSize(260, 86).EnableIf(() => CanAnswer).IgnoreHurry();
    }

    void Answer<T>(Func<ObjectId, IAsyncResponse<T>> send)
    {
        if (!actions.CheckConnection())
            return;

        if (!HaveRights)
        {
            errors.ShowClanActionDenied();
            return;
        }

        var application = Line;
        SetAnswered(true);
        send(application.SenderId).Subscribe(answer =>
        {
            if (!answer.IsSuccess)
                SetAnswered(false);
        });

        void SetAnswered(bool value)
        {
            application.IsAnswered = value;
            RebindAll();
        }
    }
}
