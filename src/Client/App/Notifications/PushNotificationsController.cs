using Shared.Types.Enums;

namespace Game;

/// <summary>The groups of notifications that the player has switched off. They are kept on the server, with the character.</summary>
public sealed class PushNotificationsController : Controller
{
    [Inject] readonly UserProfileController profile = null!;

    public List<PushNotificationSettingType>? DisabledNotifs
    {
        get => profile.Character?.Settings?.DisabledPushNotifications;
        set => profile.Character?.Settings?.DisabledPushNotifications = value;
    }

    public bool IsNotifEnabled(PushNotificationSettingType group) => DisabledNotifs?.Contains(group) != true;
}
