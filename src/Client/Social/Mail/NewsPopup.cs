using System.Globalization;
using Game.Net;
using Game.Social;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class NewsPopupData : UIData
{
    public List<MailMessageContainer> Mails { get; init; } = [];
    public Action? OnClose { get; init; }
}

/// <summary>The unread letters of the game, shown when the lobby opens. Showing them marks them as read.</summary>
public sealed class NewsPopup : UIView<NewsPopupData>
{
    const float TallestList = 1040;

    [Inject] readonly MailController mailbox = null!;

    UiRect cards = null!;

    List<MailMessageContainer> Shown { get; set => Change(ref field, value); } = [];

    protected override void Build(UiRect root)
    {
        var frame = root.AddPopup(() => ScriptLocalization.News_Title, "mail/horn", EButtonColor.Violet);
        cards = frame.Body.AddScrollingWell(TallestList);
        cards.BindList(() => Shown, (NewsItem card, MailMessageContainer mail) => card.Init(Lifetime, mail, ScrollTo, OnClaimClick));
    }

    protected override void OnOpen()
    {
        CreateItems();
        mailbox.ReadMail(Shown.ConvertAll(mail => mail.MailDto.Id));
    }

    protected override void OnClose() => Data!.OnClose?.Invoke();

    /// <summary>The first gift goes to the top, and every gift lies open; without one, the first letter does.</summary>
    void CreateItems()
    {
        var gift = Data!.Mails.Find(mail => mail.HasUnclaimedReward);
        List<MailMessageContainer> mails = [.. Data.Mails.OrderByDescending(mail => mail == gift)];
        foreach (var mail in mails)
        {
            mail.Restored = mail.HasUnclaimedReward || mail == mails[0];
            mail.HideRestoreButton = mails.Count == 1;
        }

        Shown = mails;
    }

    void ScrollTo(UiRect card)
    {
        StartRoutine(WhenLaidOut());

        IEnumerator<Wait> WhenLaidOut()
        {
            yield return Wait.Frame;
            var top = -card.Anchored.Y - card.Local.Top;
            var list = cards.Object.Get<ScrollView>(Find.Parents)!;
            var hidden = cards.Size.Y - list.Viewport.Size.Y;
            if (hidden > 0)
                list.Normalised = new(0, 1 - Math.Min(top / hidden, 1));
        }
    }

    void OnClaimClick()
    {
        if (Shown.Count == 1 && HasContent)
            CloseSelf();
    }
}

/// <summary>One letter of the news.</summary>
public sealed class NewsItem : MailCard
{
    [Inject] readonly MailController mailbox = null!;
    [Inject] readonly LootBagDtoToLootDescriptorConverter converter = null!;

    MailCompetitionRewardListItem rewards = null!;
    Action<UiRect> onClick = null!;
    Action onClaimed = null!;

    /// <summary>All letters here were unread. Showing them has marked them as read, but the mark of each stays until the player turns to it.</summary>
    public override bool IsNew => !Mail.WasTurnedTo;

    public string CreationDate => Mail.MailDto.CreatedOn.ToString("dd/MM/yyyy", CultureInfo.InvariantCulture);
    public bool ShowRewards => Mail.MailDto.Attachment != null && IsRestored;
    public bool ClaimButtonIsActive { get; private set; }

    protected override string DateText => CreationDate;
    protected override bool CanBeFolded => !Mail.HideRestoreButton;

    RowState State => Mail.MailDto.Claimed ? RowState.Done : ClaimButtonIsActive ? RowState.Ready : RowState.Plain;

    public void Init(Lifetime lifetime, MailMessageContainer mail, Action<UiRect> onTapped, Action onRewardClaimed)
    {
        if (SetLifetime(lifetime))
            mailbox.OnMailChange.Subscribe(Lifetime!, RebindAll);
        Mail = mail;
        onClick = onTapped;
        onClaimed = onRewardClaimed;
        ClaimButtonIsActive = !mail.MailDto.Claimed;
        MakeBindReadyAndRebindAll();
        rewards.Init(lifetime, converter.Convert(mail.MailDto.Attachment));
    }

    public override void OnClick()
    {
        if (!CanBeFolded)
            return;

        Mail.WasTurnedTo = true;
        Mail.Restored = !Mail.Restored;
        RebindAll();
        onClick((UiRect)Transform);
    }

    public void ClaimReward()
    {
        Mail.WasTurnedTo = true;
        ClaimButtonIsActive = false;
        RebindAll();
        mailbox.ClaimMailReward(Mail.MailDto.Id).Subscribe(answer =>
        {
            ClaimButtonIsActive = !answer.IsSuccess;
            RebindAll();
            if (!answer.IsSuccess)
                return;

            UiSound.Play(AudioId.RewardItem);
            onClaimed();
        });
    }

    protected override void Build(UiRect root)
    {
        base.Build(root);
        rewards = MailCompetitionRewardListItem.AddTo(root, () => ShowRewards, () => State, ClaimReward);
    }
}
