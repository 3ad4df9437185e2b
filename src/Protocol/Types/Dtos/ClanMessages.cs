/*
 * Carries the rows of the clan chat, where a written text and a clan event share one base with an
 * id, a time and a sender. Some events add no data, so their class alone tells what happened and
 * an empty class still has a meaning. Events aimed at another member go through a second abstract
 * base that adds the target's id.
 */
using Shared.Types.Enums;

namespace Shared.Types.Dtos;

/// <summary>The clan chat holds texts and events; each row names its type first.</summary>
public abstract class ClanMessageDto
{
    public ObjectId Id { get; set; }
    public DateTime Created { get; set; }
    public ObjectId SenderId { get; set; }
}

public class ClanChatMessageDto : ClanMessageDto
{
    public string Message { get; set; }
}

public class ClanCreateMessageDto : ClanMessageDto;

public class ClanUpdateMessageDto : ClanMessageDto;

public class ClanJoinMessageDto : ClanMessageDto;

public class ClanJoinRequestMessageDto : ClanMessageDto;

public class ClanLeaveMessageDto : ClanMessageDto;

public class ClanEnergyNeedMessageDto : ClanMessageDto
{
    /// <summary>
    /// Separate from the inherited Id, which names the chat row and not the request.
    /// </summary>
    public ObjectId RequestId { get; set; }
}

/// <summary>What the sender did to another member.</summary>
public abstract class ClanMemberOperationMessageDto : ClanMessageDto
{
    public ObjectId MemberId { get; set; }
}

public class ClanJoinAcceptMessageDto : ClanMemberOperationMessageDto;

public class ClanJoinRejectMessageDto : ClanMemberOperationMessageDto;

public class ClanKickMessageDto : ClanMemberOperationMessageDto
{
    public bool AutoKick { get; set; }
}

public class ClanDemoteMessageDto : ClanMemberOperationMessageDto
{
    public ClanMemberType MemberType { get; set; }
    public bool AutoDemote { get; set; }
}

public class ClanPromoteMessageDto : ClanMemberOperationMessageDto
{
    public ClanMemberType MemberType { get; set; }
    public bool AutoPromote { get; set; }
}
