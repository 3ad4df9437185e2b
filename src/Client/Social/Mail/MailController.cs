using Game.Net;
using Platform;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>A mail, with what its row remembers for as long as the mail is in the box.</summary>
public sealed class MailMessageContainer(MailDto mail)
{
    public MailDto MailDto = mail;

    /// <summary>Its row is expanded.</summary>
    public bool Restored;

    /// <summary>Its card in the news can't be folded.</summary>
    public bool HideRestoreButton;

    /// <summary>The player has folded or claimed its card in the news.</summary>
    public bool WasTurnedTo;

    public bool HasUnclaimedReward => MailDto is { Attachment: not null, Claimed: false };
}

/// <summary>The player's mail as the server last listed it, the newest first. Nothing of it is stored on the device.</summary>
public sealed class MailController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ServerChangesController changes = null!;

    Signal onMailChange = null!;

    /// <summary>Every list that arrives replaces this object.</summary>
    public List<MailMessageContainer> Mails { get; private set; } = [];

    /// <summary>The number that came with the last answer; <see cref="HaveNewMail"/> also knows of a mail that was opened since.</summary>
    public int UnreadMailsCount { get; private set; }

    public bool HaveNewMail => Mails.Exists(mail => !mail.MailDto.Read);

    /// <summary>Fires when a list has arrived, and when the server has marked mails as read.</summary>
    public ISignalSubsribe OnMailChange => onMailChange;

    public IAsyncResponse<MailListResponse> CheckMails() =>
        rpc.RequestState(new MailListRequest(), () => CheckMails()).OnSuccess(answer => ProcessMails(answer.Mails ?? []));

    public void ReadMail(ObjectId id) => ReadMail([id]);

    public void ReadMail(List<ObjectId> ids) => rpc.Rpc.Request(new MailReadRequest { MailIds = ids }).OnSuccess(_ =>
    {
        foreach (var mail in Mails.Where(mail => ids.Contains(mail.MailDto.Id)))
            mail.MailDto.Read = true;
        Changed();
    });

    public IAsyncResponse<MailClaimResponse> ClaimMailReward(ObjectId id)
    {
        var answer = rpc.Rpc.Request(new MailClaimRequest { MailId = id });
        answer.Subscribe(result =>
        {
            // The new list may take long to come.
            if (result.IsSuccess && Mails.Find(mail => mail.MailDto.Id == id) is { MailDto: var claimed })
            {
                claimed.Claimed = claimed.Read = true;
                Changed();
            }

            // A mail that has expired, or was claimed on another device, must not stay claimable here.
            if (result.IsSuccess || result.Error is ErrorCode.MailNotFound or ErrorCode.MailAlreadyClaimed)
                CheckMails();
        });
        return answer;
    }

    public void OnFacebookClicked() => Device.Open(SettingsHelper.FBLink);

    public void OnYoutubeClicked() => Device.Open(SettingsHelper.YoutubeLink);

    public void OnInstagramClicked() => Device.Open(SettingsHelper.InstagramLink);

    protected override void OnPreinitialize() => onMailChange = new(Lifetime);

    protected override void OnInitialize() => changes.OnServerChanges.Subscribe(Lifetime, flags =>
    {
        if (flags.HasFlag(NotifyFlags.NewMail))
            CheckMails();
    });

    /// <summary>Takes over the server's list. Among mails sent at the same moment, those that were held before stay ahead.</summary>
    void ProcessMails(List<MailDto> listed)
    {
        var held = Mails.FindAll(mail => listed.Exists(record => record.Id == mail.MailDto.Id));
        foreach (var record in listed)
        {
            if (held.Find(mail => mail.MailDto.Id == record.Id) is { } known)
                known.MailDto = record;
            else
                held.Add(new MailMessageContainer(record));
        }

        Mails = [.. held.OrderByDescending(mail => mail.MailDto.CreatedOn)];
        Changed();
    }

    void Changed()
    {
        UnreadMailsCount = Mails.Count(mail => !mail.MailDto.Read);
        onMailChange.Fire();
    }
}
