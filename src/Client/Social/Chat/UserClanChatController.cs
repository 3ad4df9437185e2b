using Game.Net;
using Settings.Game;
using Shared.Protocol.Chat;
using Shared.Types.Dtos;
using Shared.Types.Enums;
using static Game.Social.ChatMessageKind;

namespace Game.Social;

/// <summary>The clan's chat. It fetches what is newer than it holds, and drops requests that need nobody's attention any more.</summary>
public sealed class UserClanChatController : Controller
{
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly ServerChangesController changes = null!;
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly UserClanEnergyController energy = null!;
    [Inject] readonly UserClanRequestController joinRequests = null!;
    [Inject] readonly GameSettings settings = null!;

    Signal<List<ChatMessageContainer>?> onChatChanged = null!;
    DateTime lastKnownTimestamp;
    bool hasFetched;

    /// <summary>The oldest first.</summary>
    public List<ChatMessageContainer> Messages { get; } = [];

    /// <summary>Fires with the lines that an answer has added, or with none when only the known lines may have changed.</summary>
    public ISignalSubsribe<List<ChatMessageContainer>?> OnChatChanged => onChatChanged;

    /// <summary>The line comes back with a later fetch, like any other.</summary>
    public void SendMessage(string text, Action onFail)
    {
        if (string.IsNullOrWhiteSpace(text))
            return;

        rpcController.Rpc.Request(new ClanMessageSendRequest { Message = PlayerText.OnOneLine(text) }).Subscribe(result =>
        {
            if (!result.IsSuccess)
                onFail();
        });
    }

    public void RequestClanMessage(bool withSignal)
    {
        if (clans.MyClanInfo is not { } clan)
            return;

        hasFetched = true;
        var request = new ClanMessageListRequest { LastKnownTimestamp = lastKnownTimestamp };
        rpcController.RequestState(request, () => RequestClanMessage(withSignal)).OnSuccess(answer =>
        {
            // An answer that was under way while the player left must not become the next clan's chat.
            if (!clans.IsMyClan(clan))
                return;

            var added = Append(answer);
            CheckMessages();
            if (withSignal || answer.Messages.Count == 0)
                onChatChanged.Fire(added);
        });
    }

    public void RefreshChatMessages()
    {
        CheckMessages();
        onChatChanged.Fire(null);
    }

    protected override void OnPreinitialize() => onChatChanged = new(Lifetime);

    protected override void OnInitialize()
    {
        changes.OnServerChanges.Subscribe(Lifetime, flags =>
        {
            // With changed applications the chat is fetched after them, or a new one's line would be dropped as unknown.
            if (flags.HasFlag(NotifyFlags.ClanChatUpdated) && !flags.HasFlag(NotifyFlags.ClanJoinsUpdated))
                RequestClanMessage(withSignal: true);
        });
        clans.OnClanChange.Subscribe(Lifetime, _ => OnClanChange());
        energy.OnClanEnergyRequestsChanged.Subscribe(Lifetime, RefreshChatMessages);
        joinRequests.OnRequestsChanged.Subscribe(Lifetime, () => RequestClanMessage(withSignal: true));
        RequestClanMessage(withSignal: false);
    }

    /// <summary>Whether a later line makes an earlier one needless.</summary>
    static bool Supersedes(ChatMessageContainer later, ChatMessageContainer earlier) => (later.ChatMessageKind, earlier.ChatMessageKind) switch
    {
        (ClanJoinAcceptMessage or ClanJoinRejectMessage, ClanJoinRequestMessage) => earlier.SenderId == later.MemberId,
        (ClanJoinRequestMessage, ClanJoinRequestMessage) => earlier.SenderId == later.SenderId,
        (ClanEnergyNeedMessage, ClanEnergyNeedMessage) => earlier.SenderId == later.SenderId && earlier.EnergyNeed == null,
        _ => false,
    };

    void OnClanChange()
    {
        if (!clans.InClan)
        {
            Messages.Clear();
            lastKnownTimestamp = default;
        }

        if (clans.InClan && !hasFetched)
            RequestClanMessage(withSignal: true);
        else
            RefreshChatMessages();
    }

    List<ChatMessageContainer> Append(ClanMessageListResponse answer)
    {
        if (answer.Messages.Count > 0)
            lastKnownTimestamp = answer.Messages.Max(message => message.Created);

        var added = answer.Messages.OrderBy(message => message.Created)
            .ExceptBy(Messages.Select(held => held.Message.Id), message => message.Id)
            .Select(message => new ChatMessageContainer(message, answer.Profiles, authorization.CharacterId.Current))
            .ToList();
        Messages.AddRange(added);
        return added;
    }

    /// <summary>Lines are only marked during the pass: an application that goes still supersedes older ones.</summary>
    void CheckMessages()
    {
        var dropped = new HashSet<ChatMessageContainer>();
        foreach (var (index, line) in Messages.Index())
        {
            if (line.Message is ClanEnergyNeedMessageDto need && !AttachEnergyNeed(line, need))
            {
                dropped.Add(line);
                continue;
            }

            if (line.ChatMessageKind == ClanJoinRequestMessage && !IsPending(line))
                dropped.Add(line);
            if (line.ChatMessageKind is ClanJoinAcceptMessage or ClanJoinRejectMessage or ClanJoinRequestMessage or ClanEnergyNeedMessage)
                dropped.UnionWith(Messages.Take(index).Where(earlier => Supersedes(line, earlier)));
        }

        Messages.RemoveAll(dropped.Contains);
    }

    /// <summary>The first chat may arrive before the first list of applications; a line that is dropped then would never come again.</summary>
    bool IsPending(ChatMessageContainer application) =>
        !joinRequests.Inited || joinRequests.ActiveRequests.Exists(profile => profile.CharacterId == application.SenderId);

    /// <summary>False when the request is over.</summary>
    bool AttachEnergyNeed(ChatMessageContainer line, ClanEnergyNeedMessageDto need)
    {
        line.EnergyNeed = energy.GetEnergyRequest(need.RequestId);
        return SettingsHelper.UseClanEnergy && clans.GetClanMember(line.SenderId) != null
            && line.EnergyNeed?.Donated != settings.Constants.ClanEnergyRequestNeedValue;
    }
}
