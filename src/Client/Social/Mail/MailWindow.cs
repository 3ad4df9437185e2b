using Game.Social;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The kinds of rows; all but the second are named like the types of mail.</summary>
public enum InternalMailType
{
    Information = 0, InformationWithReward = 1,
    CvcTournamentFinished = 100, CvcTournamentReward = 101, CvcStageReward = 102, OrvellLinkReward = 103,
    PvpTournamentFinished = 200, PvpTournamentReward = 201, PvpStageReward = 202,
    LadderTournamentFinished = 300, LadderTournamentReward = 301, LadderStageReward = 302,
}

public sealed class MailWindowData(List<MailMessageContainer> mails) : UIData
{
    public List<MailMessageContainer> Mails { get; } = mails;
}

/// <summary>All the player's mail, the newest first. What only tells something counts as read when the window closes.</summary>
public sealed class MailWindow : UIView<MailWindowData>, IUIFullScreen, IContentFiller
{
    static readonly Dictionary<InternalMailType, Func<MailMessage>> rows = new()
    {
        [InternalMailType.Information] = () => new MailMessage(),
        [InternalMailType.InformationWithReward] = () => new InfoMailMessageWithReward(),
        [InternalMailType.OrvellLinkReward] = () => new InfoMailMessageWithReward(),
        [InternalMailType.CvcTournamentFinished] = () => new TournamentFinishedMailMessage(),
        [InternalMailType.CvcTournamentReward] = () => new TournamentRewardMailMessage(),
        [InternalMailType.CvcStageReward] = () => new StageRewardMailMessage(),
        [InternalMailType.PvpTournamentFinished] = () => new PvpTournamentFinishedMailMessage(),
        [InternalMailType.PvpTournamentReward] = () => new PvpTournamentRewardMailMessage(),
        [InternalMailType.PvpStageReward] = () => new PvpStageRewardMailMessage(),
        [InternalMailType.LadderTournamentFinished] = () => new LadderFinishedMailMessage(),
        [InternalMailType.LadderTournamentReward] = () => new LadderRewardMailMessage(),
        [InternalMailType.LadderStageReward] = () => new LadderStageRewardMailMessage(),
    };

    [Inject] readonly MailController mailbox = null!;
    [Inject] readonly SocialButtonBubbleModel bubble = null!;

    readonly Dictionary<InternalMailType, SceneObject> templates = [];

    /// <summary>Those that were seen unfolded; the player may have folded them since.</summary>
    readonly HashSet<MailMessageContainer> unfolded = [];

    InfiniteScroll list = null!;

    public bool HaveMails => mailbox.Mails.Count > 0;
    public bool ShowBubbles { get; private set => Change(ref field, value); }

    public static InternalMailType ConvertMailTypeToInternalMailType(MailDto mail) => mail switch
    {
        { Type: MailType.Information, Attachment: not null } => InternalMailType.InformationWithReward,
        _ => Enum.TryParse<InternalMailType>(Enum.GetName(mail.Type), out var kind) ? kind : InternalMailType.Information,
    };

    public int GetItemCount() => mailbox.Mails.Count;

    public int GetItemType(int index) => (int)ConvertMailTypeToInternalMailType(mailbox.Mails[index].MailDto);

    public SceneObject GetListItem(int index, int itemType, SceneObject? row)
    {
        if (row == null)
            InjectParts(row = Scene.Create(TemplateOf((InternalMailType)itemType), list.Content));
        row.Get<MailMessage>()!.Init(Lifetime, mailbox.Mails[index], Refresh);
        return row;
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.Mail_Title, EButtonColor.Blue, "mail/postbox");
        frame.Header.AddText(() => ScriptLocalization.Mail_Note, Theme.Label, Alignment.Left);
        list = frame.Body.AddRecyclingList(Object, spacing: 16).Fill();
        frame.Body.AddEmptyState("mail/open", () => ScriptLocalization.Mail_Empty).ShowIf(() => !HaveMails);

        AddLink("glyph/thumbUp", () => SettingsHelper.FBLink, () => mailbox.OnFacebookClicked());
        AddLink("glyph/play", () => SettingsHelper.YoutubeLink, () => mailbox.OnYoutubeClicked());
        AddLink("glyph/camera", () => SettingsHelper.InstagramLink, () => mailbox.OnInstagramClicked());

        void AddLink(string icon, Func<string> address, Action open) => frame.Footer.AddIconButton(EButtonColor.Blue, icon, () =>
        {
            bubble.MarkViewed();
            ShowBubbles = false;
            open();
        }).WithBadge(() => ShowBubbles).ShowIf(() => address() != "");
    }

    protected override void OnOpen()
    {
        mailbox.OnMailChange.Subscribe(ContentLifetime, () =>
        {
            Unfold(mailbox.Mails);
            Refresh();
        });
        ShowBubbles = bubble.ShouldShow;
        Unfold(Data!.Mails);
        Refresh();
    }

    protected override void OnClose()
    {
        var seen = mailbox.Mails.Select(mail => mail.MailDto).Where(mail => !mail.Read && mail.Type
            is MailType.Information or MailType.CvcTournamentFinished or MailType.PvpTournamentFinished or MailType.LadderTournamentFinished);
        if (seen.Select(mail => mail.Id).ToList() is [_, ..] ids)
            mailbox.ReadMail(ids);
    }

    void Unfold(List<MailMessageContainer> mails)
    {
        foreach (var mail in mails.Where(mail => mail.HasUnclaimedReward && unfolded.Add(mail)))
            mail.Restored = true;
    }

    void Refresh()
    {
        if (list.Initialized)
            list.RefreshContent();
        RebindAll();
    }

    SceneObject TemplateOf(InternalMailType kind)
    {
        if (templates.TryGetValue(kind, out var known))
            return known;

        return templates[kind] = Templates.Local($"{kind}", () =>
        {
            var row = ListPieces.Row($"{kind}", 0);
            row.Attach(rows[kind]());
            row.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
            return row.Object;
        });
    }
}
