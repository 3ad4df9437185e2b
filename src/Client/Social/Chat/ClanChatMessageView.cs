using Game.Assets.Scripts.Extensions;
using Game.UI;
using Platform;
using Shared.Types.Dtos;

namespace Game.Social;

/// <summary>What somebody has written, in a bubble beside the portrait; the player's own stand at the right.</summary>
public sealed class ClanChatMessageView : AChatMessageView
{
    const float AvatarSize = 100, FarMargin = 60;

    static readonly TextStyle nameStyle = new(FontWeight.Bold, 32, Colour.Parse("#8A3FD1"));

    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;

    public bool IsOwn { get; init; }
    public string MessageText => ((ClanChatMessageDto)Line.Message).Message;

    /// <summary>None when the sender has left.</summary>
    public string? MemberType => clans.GetClanMember(Line.SenderId)?.MemberType.ToLocalizedString();

    public void OnUserNameClick() => actions.OpenMemberActions((UiRect)Transform, Line.Sender);

    protected override void Build(UiRect root)
    {
        const float near = AvatarSize + 10;
        root.Object.Add(new VerticalGroup { Padding = new Margins(IsOwn ? FarMargin : near, 2, IsOwn ? near : FarMargin, 4) });
        AddSenderAvatar(root, AvatarSize).Anchor(IsOwn ? Alignment.TopRight : Alignment.TopLeft, 0, 2, AvatarSize, AvatarSize).IgnoreLayout()
            .ShowIf(() => !ContinuesPrevious);

        var bubble = root.AddPicture(IsOwn ? "chat/bubble-own" : "chat/bubble").Rect;
        bubble.Object.Add(new VerticalGroup { Padding = new Margins(IsOwn ? 28 : 44, 14, IsOwn ? 44 : 28, 20), Spacing = 2 });
        var head = bubble.AddRow(14).PreferredSize(height: 42);
        head.AddPlayerText(() => SenderName, nameStyle);
        head.AddText(() => MemberType, Theme.PaperSmall, Alignment.Left).PreferredSize(170, share: 1);
        AddAge(head, Theme.PaperSmall).PreferredSize(176);
        bubble.AddPlayerText(() => MessageText, Theme.Paper, Alignment.TopLeft, wraps: true).Options &= ~TextOptions.Shrinks;
        if (!IsOwn)
            root.OnTap(OnUserNameClick);
    }
}
