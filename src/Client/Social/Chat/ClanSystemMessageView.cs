using Game.UI;
using Platform;
using Shared.Types.Dtos;

namespace Game.Social;

/// <summary>Something that has happened in the clan, in one green or red line.</summary>
public sealed class ClanSystemMessageView : AChatMessageView
{
    /// <summary>A term is formatted first and joined then, so that braces in a name mean nothing.</summary>
    public string MessageText => Line.Message switch
    {
        ClanCreateMessageDto or ClanJoinMessageDto => $"{Sender} {ScriptLocalization.chat_clan_enter}",
        ClanUpdateMessageDto => string.Format(ScriptLocalization.ClanUpdateMessage, Sender),
        ClanLeaveMessageDto => $"{Sender} {ScriptLocalization.chat_clan_exit}",
        ClanJoinAcceptMessageDto => AboutMember(ScriptLocalization.chat_clan_accept),
        ClanJoinRejectMessageDto => AboutMember(ScriptLocalization.ClanJoinRejectMessage),
        ClanKickMessageDto kick => AboutMember(kick.AutoKick ? ScriptLocalization.chat_clan_kick_auto : ScriptLocalization.chat_clan_kick),
        ClanDemoteMessageDto demote => AboutMember(demote.AutoDemote ? ScriptLocalization.chat_clan_demote_auto : ScriptLocalization.chat_clan_demote),
        ClanPromoteMessageDto promote => AboutMember(promote.AutoPromote ? ScriptLocalization.chat_clan_promote_auto : ScriptLocalization.chat_clan_promote),
        _ => "System Message",
    };

    bool IsBadNews => Line.Message is ClanJoinRejectMessageDto or ClanKickMessageDto or ClanLeaveMessageDto or ClanDemoteMessageDto;
    string Sender => InWhite(SenderName);

    protected override void Build(UiRect root)
    {
        root.Object.Add(new Image { Sprite = Sprite.Of("chat/event"), IsHitTarget = false });
        root.Object.Add(new HorizontalGroup { Padding = new Margins(20, 14, 24, 14), Spacing = 12, Alignment = Alignment.Left });

        // The left-to-right mark keeps a name in a right-to-left script from turning the whole line round.
        var text = root.AddText(() => $"\u200E {MessageText}", Theme.Note, Alignment.Left, wraps: true).PreferredSize(0, share: 1);
        text.Options = TextOptions.Wraps;
        text.Bind(() => (IsBadNews ? EButtonColor.Red : EButtonColor.Green).Light(), colour => text.Style = Theme.Note with { Top = colour, Bottom = colour });
        AddAge(root, Theme.Small).PreferredSize(170);
    }

    static string InWhite(string name) => $"<color=white>{PlayerText.WithoutTags(name)}</color>";

    string AboutMember(string term) => $"{InWhite(MemberName)} {string.Format(term, Sender)}";
}
