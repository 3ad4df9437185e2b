using Game.Analytics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Dtos.Profile;

namespace Game.UI.Views;

/// <summary>Profile and balances are those of the other account.</summary>
public sealed class LinkAccountConflictData : UIData
{
    public SocialPlatformKind Platform;
    public ProfileDto? Profile;
    public int Gold, Crystal;

    /// <summary>Whether each game can still be reached through an account if the player chooses the other one.</summary>
    public bool HasOtherLink, IsCurrentLinked;

    public Action? OnOverrideClick, OnRestoreClick;
}

/// <summary>Two games for one outside account: the player chooses which to keep, and reads which one will be out of reach.</summary>
public sealed class LinkAccountConflictPopup : UIView<LinkAccountConflictData>
{
    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    LinkAccountItem otherAccount = null!, currentAccount = null!;

    public string InfoText => Kind switch
    {
        SocialPlatformKind.GooglePlay => ScriptLocalization.account_found_hint_gp,
        SocialPlatformKind.GameCenter => ScriptLocalization.account_found_hint_gc,
        SocialPlatformKind.Facebook => ScriptLocalization.account_found_hint_fb,
        SocialPlatformKind.Orvell => ScriptLocalization.account_found_hint_OrvellID,
        _ => "",
    };

    public string OtherAccountText => $"{ScriptLocalization.account_data} {SocialController.GetPlatformName(Kind)}";

    /// <summary>What either choice costs; empty when the game that is left can still be loaded.</summary>
    public string OverrideWarning => Data is { HasOtherLink: false, Profile: { } other } ? WarnOf(other.Name, other.Level) : "";
    public string RestoreWarning => Data is { IsCurrentLinked: false } ? WarnOf(user.Name.Current, user.AccountLevel.Current) : "";

    SocialPlatformKind Kind => Data?.Platform ?? SocialPlatformKind.None;

    public void OnOverrideClick() => Choose(Data?.OnOverrideClick, "ConflictLink");
    public void OnRestoreClick() => Choose(Data?.OnRestoreClick, "ConflictRestore");

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.LinkConflict_Title).Body;
        body.AddPaper(() => InfoText);
        body.AddHeading(() => OtherAccountText);
        otherAccount = body.AddPart<LinkAccountItem>();
        body.AddButtonRow().AddButton(EButtonColor.Blue, () => ScriptLocalization.LinkAccount_Restore, OnRestoreClick);
        AddWarning(body, () => RestoreWarning);
        body.AddHeading(() => ScriptLocalization.LinkConflict_This);
        currentAccount = body.AddPart<LinkAccountItem>();
        body.AddButtonRow().AddButton(EButtonColor.Green, () => ScriptLocalization.LinkConflict_Keep, OnOverrideClick);
        AddWarning(body, () => OverrideWarning);
    }

    protected override void OnOpen()
    {
        if (Data is { Profile: { } profile })
            otherAccount.Init(profile.Name, profile.Level, Data.Gold, Data.Crystal, avatars.FaceOf(profile));
        currentAccount.Init(user.Name.Current, user.AccountLevel.Current, user.Gold.Current, user.Crystal.Current, avatars.MyFace);
    }

    static string WarnOf(string? name, int level) => string.Format(ScriptLocalization.LinkConflict_Left, SocialController.GetGameName(name, level));

    static void AddWarning(UiRect column, Func<string> text)
    {
        var warning = column.AddText(text, Theme.Note with { Top = Theme.Cream, Bottom = Theme.Cream }, wraps: true);
        warning.Literal = true;
        warning.ShowIf(() => text() != "");
    }

    void Choose(Action? action, string status)
    {
        action?.Invoke();
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.SocialLinkBtn, status + SocialController.GetPlatformShortString(Kind));
        CloseSelf();
    }
}
