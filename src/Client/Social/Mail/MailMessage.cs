using Game.Net;
using Game.Social;
using Game.Utils.ExtensionMethods;
using Platform;
using Shared.Types;
using Shared.Types.Dtos;

namespace Game.UI.Views;

/// <summary>A row of the mail window; as it is, a letter that only tells something.</summary>
public class MailMessage : MailCard
{
    Action onClick = () => { };

    [field: Inject] protected MailController Mailbox { get; } = null!;

    public string TimeText => Mail.MailDto.CreatedOn.TimeAgo(Game.ServerTime);

    protected override string DateText => TimeText;
    protected override bool CanBeFolded => true;

    /// <param name="onResized">Called when the row has been folded or unfolded.</param>
    public virtual void Init(Lifetime lifetime, MailMessageContainer mail, Action onResized)
    {
        SetLifetime(lifetime);
        Mail = mail;
        onClick = onResized;
        MakeBindReadyAndRebindAll();
    }

    public override void OnClick()
    {
        Mail.Restored = !Mail.Restored;
        if (IsNew)
            MarkRead();
        RebindAll();
        onClick();
    }

    protected void MarkRead()
    {
        Mailbox.ReadMail(Mail.MailDto.Id);
        Mail.MailDto.Read = true;
    }
}

/// <summary>A letter with something attached.</summary>
public class InfoMailMessageWithReward : MailMessage
{
    [Inject] readonly LootBagDtoToLootDescriptorConverter converter = null!;

    MailCompetitionRewardListItem rewards = null!;

    /// <summary>The mail whose claim is on its way or has succeeded; the row may show another by then, or the same from a newer list.</summary>
    ObjectId? claiming;

    public bool ClaimButtonIsActive => !Mail.MailDto.Claimed && claiming != Mail.MailDto.Id;
    public bool RewardIsClaimedIsActive => Mail.MailDto.Claimed;

    RowState State => RewardIsClaimedIsActive ? RowState.Done : ClaimButtonIsActive ? RowState.Ready : RowState.Plain;

    public override void Init(Lifetime lifetime, MailMessageContainer mail, Action onResized)
    {
        base.Init(lifetime, mail, onResized);
        rewards.Init(lifetime, converter.Convert(mail.MailDto.Attachment));
    }

    public void ClaimReward()
    {
        var mail = Mail.MailDto;
        claiming = mail.Id;
        RebindAll();
        Mailbox.ClaimMailReward(mail.Id).Subscribe(answer =>
        {
            if (answer.Result is { } claimed)
            {
                UiSound.Play(AudioId.RewardItem);
                OnClaimed(mail, claimed.InventoryDelta);
                return;
            }

            if (claiming == mail.Id)
                claiming = null;
            RebindAll();
        });
    }

    protected virtual void OnClaimed(MailDto mail, InventoryDeltaDto? delta) { }

    protected override void Build(UiRect root)
    {
        base.Build(root);
        rewards = MailCompetitionRewardListItem.AddTo(root, () => IsRestored && Mail.MailDto.Attachment != null, () => State, ClaimReward);
    }
}
