using static Game.Analytics.AnalyticsButtonKind;

namespace Game.Analytics;

/// <summary>The buttons whose use is reported; the names go out letter for letter.</summary>
public enum AnalyticsButtonKind
{
    CameraBtn, GraphicsQuality, ReviveBtn, GameUserID, MusicBtn, SoundsBtn, LanguageBtn, SocialLinkBtn, SupportBtn, UserAgreementBtn,
    PrivacyPolicyBtn, InboxMail, OpenMessage, StoryRewardBtn, TimeRewardBtn, DailyRewardBtn, LevelUpRewardBtn, QuestsBtn, AddResursesBtn, GenderBtn,
    CustomBtn, HeroInfoBtn, EditNameBtn, ItemSlotBtn, ItemSlotBtn1, ChestInfoBtn, PerksInfo, SearchBtn, GDPRBtn, OrvellBtn,
    FbBtn, YouTubeBtn, InstaBtn, notif_Night, notif_Service, notif_Chests, notif_Energy, notif_Calendar, notif_Clans, notif_Store,
    dont_tap, dont_press,
}

public static class AnalyticsButtonKindEx
{
    /// <summary>The group under which the button is reported.</summary>
    public static string GetDescription(this AnalyticsButtonKind kind) => kind switch
    {
        CameraBtn or GraphicsQuality => "SettingsWindow",
        ReviveBtn => "ReviveWindow",
        >= GameUserID and <= PrivacyPolicyBtn => "MenuSettingsWindow",
        InboxMail or OpenMessage => "InboxMailWindow",
        (>= StoryRewardBtn and <= CustomBtn) or OrvellBtn => "MainWindow",
        HeroInfoBtn or EditNameBtn or ItemSlotBtn => "HeroWindow",
        ItemSlotBtn1 => "ItemsWindow",
        ChestInfoBtn => "StoreChest",
        PerksInfo => "PerksWindow",
        SearchBtn => "ClansWindow",
        GDPRBtn => "LoadWindow",
        FbBtn or YouTubeBtn or InstaBtn => "SocialGroup",
        >= notif_Night and <= notif_Store => "NotificationPopup",
        dont_tap or dont_press => "Tutorial",
        _ => "Description Not Found",
    };
}
