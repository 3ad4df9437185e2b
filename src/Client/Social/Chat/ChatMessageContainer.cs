using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;

namespace Game.Social;

public enum ChatMessageKind
{
    Undefined = 0,
    ClanChatMessage = 1,
    ClanChatMessageMy = 2,
    ClanCreateMessage = 3,
    ClanUpdateMessage = 4,
    ClanJoinMessage = 5,
    ClanJoinAcceptMessage = 6,
    ClanJoinRejectMessage = 7,
    ClanKickMessage = 8,
    ClanLeaveMessage = 9,
    ClanDemoteMessage = 10,
    ClanPromoteMessage = 11,
    ClanJoinRequestMessage = 12,
    ClanEnergyNeedMessage = 13,
    ClanEnergyNeedForMeMessage = 14,
}

/// <summary>One line of the chat, with the profiles of those whom it names; a profile that the server did not send is none.</summary>
public sealed class ChatMessageContainer
{
    public ChatMessageContainer(ClanMessageDto message, List<ProfileDto> profiles, ObjectId me)
    {
        Message = message;
        ChatMessageKind = KindOf(message, isMine: message.SenderId == me);
        Sender = profiles.Find(profile => profile.CharacterId == SenderId);
        if (message is not ClanMemberOperationMessageDto operation)
            return;

        MemberId = operation.MemberId;
        Member = profiles.Find(profile => profile.CharacterId == MemberId);
    }

    public ChatMessageKind ChatMessageKind { get; }
    public ClanMessageDto Message { get; }
    public ObjectId SenderId => Message.SenderId;
    public ProfileDto? Sender { get; }

    /// <summary>The player on whom the sender has acted; empty for other lines.</summary>
    public ObjectId MemberId { get; }

    public ProfileDto? Member { get; }

    /// <summary>How far a request for energy has come; none while it is not known.</summary>
    public EnergyNeedDto? EnergyNeed { get; set; }

    /// <summary>The player has answered this application; its line goes with the next poll.</summary>
    public bool IsAnswered { get; set; }

    static ChatMessageKind KindOf(ClanMessageDto message, bool isMine) => message switch
    {
        ClanChatMessageDto => isMine ? ChatMessageKind.ClanChatMessageMy : ChatMessageKind.ClanChatMessage,
        ClanCreateMessageDto => ChatMessageKind.ClanCreateMessage,
        ClanUpdateMessageDto => ChatMessageKind.ClanUpdateMessage,
        ClanJoinMessageDto => ChatMessageKind.ClanJoinMessage,
        ClanJoinAcceptMessageDto => ChatMessageKind.ClanJoinAcceptMessage,
        ClanJoinRejectMessageDto => ChatMessageKind.ClanJoinRejectMessage,
        ClanKickMessageDto => ChatMessageKind.ClanKickMessage,
        ClanLeaveMessageDto => ChatMessageKind.ClanLeaveMessage,
        ClanDemoteMessageDto => ChatMessageKind.ClanDemoteMessage,
        ClanPromoteMessageDto => ChatMessageKind.ClanPromoteMessage,
        ClanJoinRequestMessageDto => ChatMessageKind.ClanJoinRequestMessage,
        ClanEnergyNeedMessageDto => isMine ? ChatMessageKind.ClanEnergyNeedForMeMessage : ChatMessageKind.ClanEnergyNeedMessage,
        _ => ChatMessageKind.Undefined,
    };
}
