using Game.Social;
using Platform;

namespace Game.UI.Views;

/// <summary>The look that a row of the mail window and a card of the news share: a line that is always there, and a letter that unfolds below it.</summary>
public abstract class MailCard : ALifetimeInitializeBindableBehaviour
{
    protected MailMessageContainer Mail { get; set; } = null!;

    public virtual string MessageTitle => ScriptLocalization.Get(Mail.MailDto.TitleKey ?? "");
    public virtual string MessageText => ScriptLocalization.Get(Mail.MailDto.BodyKey ?? "");
    public virtual bool IsNew => !Mail.MailDto.Read;
    public bool IsRestored => Mail.Restored;

    protected abstract string DateText { get; }
    protected abstract bool CanBeFolded { get; }
    protected virtual string Emblem => Mail.HasUnclaimedReward ? "menu/gift" : IsNew ? "menu/mail" : "mail/open";

    /// <summary>A number that stands on the emblem.</summary>
    protected virtual string EmblemText => "";

    public abstract void OnClick();

    protected override void Build(UiRect root)
    {
        root.Object.Add(new VerticalGroup { Padding = new Margins(24, 14, 24, 20), Spacing = 12 });
        root.Object.Add(new Image()).Bind(() => Sprite.Of(Mail.HasUnclaimedReward ? "row/ready" : IsNew || IsRestored ? "row/plain" : "row/done"));

        var head = root.AddRow(22).Named("Head").PreferredSize(height: 124);
        head.Object.Add<Blank>();
        head.Object.Add<Button>().Clicked.Wire(() =>
        {
            UiSound.Play(AudioId.Click);
            OnClick();
        });
        var emblem = head.AddPart("Emblem").PreferredSize(116, 116);
        emblem.AddPicture(() => Sprite.Of(Emblem)).Fill().KeepsAspect = true;
        emblem.AddText(() => EmblemText, Theme.Heading).Place(14, 14, 88, 56);
        emblem.WithBadge(() => IsNew);
        head.AddRowTitle(() => MessageTitle).AddText(() => DateText, Theme.Note, Alignment.Left).PreferredSize(height: 40).EverySecond();
        var arrow = head.AddPart("Fold").PreferredSize(56, 56).ShowIf(() => CanBeFolded).AddPicture("glyph/chevronRight").Fill();
        arrow.Bind(() => IsRestored, isOpen => arrow.Rect.LocalEuler = new(0, 0, isOpen ? 90 : -90));

        var paper = root.AddPicture("panel/paper").ShowIf(() => IsRestored).Rect;
        paper.Object.Add(new VerticalGroup { Padding = new Margins(40, 32, 40, 36) });
        paper.AddText(() => MessageText, Theme.Paper, Alignment.Left, wraps: true).Options = TextOptions.Wraps;
    }

    protected override void OnLifetimeInitialized() { }
}
