using System.Text.RegularExpressions;
using Game.Analytics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using PellucorSDK;
using Platform;

namespace Game.UI.Views;

/// <summary>Sound, language, picture and notifications, and the ways to help and to the game's pages. Every value belongs to a service.</summary>
public sealed partial class SettingsWindow : UIView, IUIFullScreen
{
    [Inject] readonly Game game = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly CheatSettingModel cheats = null!;
    [Inject] readonly QualityController quality = null!;
    [Inject] readonly FrameRateController frameRate = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;
    [Inject] readonly SocialButtonBubbleModel bubble = null!;
    [Inject] readonly ToastController toasts = null!;
    [Inject] readonly SocialController social = null!;

    public string LanguageName => LanguagePopup.NameOf(Terms.Language);
    public string CurrentGraphicOption => QualityPopup.GetLocalizedText(quality.Level);
    public string CharacterId => string.Format(ScriptLocalization.IDtext, authorization.CharacterId.Current);
    public string UserAnalyticsId => $"{authorization.UserAnalyticsId.Current}";
    public bool ShowUserId => game.IsDebug;
    public bool ShowBubbles { get; private set => Change(ref field, value); }

    public bool MusicIsOn { get => audio.Music.Current; set => audio.Music.Current = value; }
    public bool CheatUiIsOn { get => cheats.MenuCheatsEnabled; set => cheats.MenuCheatsEnabled = value; }

    public bool SoundIsOn
    {
        get => audio.Sound.Current;
        set
        {
            // The last click must begin while it can still be heard.
            if (!value)
                audio.PlayOneShot(AudioId.Click_switch);
            audio.Sound.Current = value;
        }
    }

    /// <summary>Begins a mail that tells who writes.</summary>
    public string SupportMailAddress
    {
        get
        {
            var body = $"User ID:{authorization.CharacterId.Current}, Version:{SettingsHelper.GetBuildVersion()}\r\n"
                + $"{ScriptLocalization.MailBodyDefaultText}\r\n\r\n";
            return $"mailto:{SettingsHelper.SupportMail}?subject={MyEscapeURL(ScriptLocalization.AskQuestion_Subject)}&body={MyEscapeURL(body)}";
        }
    }

    public void OpenLanguagePopup() => uiConfig.LanguagePopup.Open(new LanguagePopupData { Action = OnLanguageChosen });
    public void OpenQualityPopup() => uiConfig.QualityPopup.Open(new QualityPopupData { Action = RebindAll });
    public void OpenNotificationPopup() => uiConfig.NotificationPopup.OpenOnce();
    public void OpenPlatforms() => uiConfig.LinkAccountActionPopup.OpenOnce();

    /// <summary>A player who has never been in the account overlay is first told of the gift.</summary>
    public void OpenLinking()
    {
        if (authorization.OrvellId.Current == "" && !authorization.OrvellIdLinkRewardSent.Current)
            uiConfig.OrvellIdRewardPopup.OpenOnce();
        else
            social.ProceedOrvellIdConnect();
    }

    public void OpenFB() => OpenLink(SettingsHelper.FBLink, AnalyticsButtonKind.FbBtn);
    public void OpenInstagram() => OpenLink(SettingsHelper.InstagramLink, AnalyticsButtonKind.InstaBtn);
    public void OpenYoutube() => OpenLink(SettingsHelper.YoutubeLink, AnalyticsButtonKind.YouTubeBtn);
    public void OpenPrivacyPolicy() => OpenLink(SettingsHelper.PrivacyPolicyLink, AnalyticsButtonKind.PrivacyPolicyBtn);
    public void OpenTermsOfUse() => OpenLink(SettingsHelper.TermsOfUseLink, AnalyticsButtonKind.UserAgreementBtn);

    public void OpenSupportPage()
    {
        Pellucor.ShowFAQ();
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.SupportBtn, "");
    }

    public void MailTo() => Device.Open(SupportMailAddress);

    public void CopyCharacterId()
    {
        toasts.CopyId(authorization.CharacterId.Current);
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.GameUserID, $"{authorization.CharacterId.Current}");
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.SettingsWindow_Title, EButtonColor.Blue, "settings/cogs");
        frame.Header.AddIdPill(() => CharacterId, CopyCharacterId);

        var hidden = root.AddPart("Upload").CentreAt(175, 270, 200);
        hidden.OnTap(hidden.Object.Add<DebugButtonComponent>().Send, AudioId.None);

        var column = frame.Body.AddScrollColumn(spacing: 14);
        column.AddSettingRow("settings/music", () => ScriptLocalization.SettingsWindow_Music).AddSettingSwitch(() => MusicIsOn, on => MusicIsOn = on);
        column.AddSettingRow("settings/sound", () => ScriptLocalization.SettingsWindow_Sound)
            .AddSwitch().Named("Switch").PreferredSize(156, 88).BindTwoWay(() => SoundIsOn, on => SoundIsOn = on);
        column.AddSettingRow("settings/language", () => ScriptLocalization.SettingsWindow_Language).AddSettingButton(() => LanguageName, OpenLanguagePopup);
        column.AddSettingRow("settings/picture", () => ScriptLocalization.SettingsWindow_Graphics)
            .AddSettingButton(() => CurrentGraphicOption, OpenQualityPopup);
        column.AddSettingRow("settings/speed", () => ScriptLocalization.SettingsWindow_FrameRate)
            .AddRow(16).AddFrameRates(this, () => frameRate, (SettingRows.ControlWidth - 16) / 2, SettingRows.ControlHeight);
        column.AddSettingRow("settings/bell", () => ScriptLocalization.SettingsWindow_Notifications)
            .AddSettingButton(() => ScriptLocalization.SettingsWindow_Choose, OpenNotificationPopup);
        column.AddSettingRow("link/Orvell", () => ScriptLocalization.Orvell_Name).AddSettingButton(() => ScriptLocalization.Hud_Account, OpenLinking);
        column.AddSettingRow("link/cloud", () => ScriptLocalization.SettingsWindow_Account)
            .AddSettingButton(() => ScriptLocalization.SettingsWindow_Choose, OpenPlatforms);
        BuildHelp(column);
        BuildDeveloperRow(column);

        AddSocialLink(frame.Footer, "glyph/thumbUp", () => SettingsHelper.FBLink, OpenFB);
        AddSocialLink(frame.Footer, "glyph/play", () => SettingsHelper.YoutubeLink, OpenYoutube);
        AddSocialLink(frame.Footer, "glyph/camera", () => SettingsHelper.InstagramLink, OpenInstagram);
    }

    protected override void OnOpen() => ShowBubbles = bubble.ShouldShow;

    protected override void OnClose() => bubble.MarkViewed();

    /// <summary>Escapes the characters that may not stand in an address; those with a meaning there stay.</summary>
    static string MyEscapeURL(string text) => UnfitForAddress().Replace(text, match => Uri.EscapeDataString(match.Value));

    [GeneratedRegex(@"[^A-Za-z0-9\-._~:/?#\[\]@!$&'()*+,;=]+")]
    private static partial Regex UnfitForAddress();

    void BuildHelp(UiRect column)
    {
        column.AddHeading(() => ScriptLocalization.SettingsWindow_About);
        var grid = column.AddGrid(2, 452, 112, spacing: 16, centresLastRow: true);
        AddLink("glyph/help", () => ScriptLocalization.SettingsWindow_Support, () => SettingsHelper.SupportLink, OpenSupportPage);
        AddLink("glyph/email", () => ScriptLocalization.SettingsWindow_Mail, () => SettingsHelper.SupportMail, MailTo);
        AddLink("glyph/shieldLock", () => ScriptLocalization.SettingsWindow_Privacy, () => SettingsHelper.PrivacyPolicyLink, OpenPrivacyPolicy);
        AddLink("glyph/scriptText", () => ScriptLocalization.SettingsWindow_Terms, () => SettingsHelper.TermsOfUseLink, OpenTermsOfUse);

        void AddLink(string icon, Func<string> name, Func<string> address, Action open) =>
            grid.AddButton(EButtonColor.Blue, name, open, icon, Theme.Number).ShowIf(() => address() != "");
    }

    void BuildDeveloperRow(UiRect column)
    {
        var row = column.AddPart("Developer").AsListRow(height: 140).ShowIf(() => ShowUserId);
        row.AddPicture("settings/wand").PreferredSize(100, 100).KeepsAspect = true;
        row.AddRowTitle(() => ScriptLocalization.Console_MenuCheats).AddText(() => UserAnalyticsId, Theme.Small, Alignment.Left);
        row.AddSettingSwitch(() => CheatUiIsOn, on => CheatUiIsOn = on);
    }

    void AddSocialLink(UiRect row, string icon, Func<string> address, Action open) =>
        row.AddIconButton(EButtonColor.Blue, icon, open).ShowIf(() => address() != "").WithBadge(() => ShowBubbles);

    void OpenLink(string address, AnalyticsButtonKind button)
    {
        Device.Open(address);
        analytics.SendUiButtonStatusEvent(button, "");
    }

    void OnLanguageChosen()
    {
        RebindAll();
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.LanguageBtn, Terms.Language);
    }
}
