using Game.Analytics;
using Game.Net;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class NotificationPopupData : UIData;

/// <summary>A switch for each group of notifications. They count once the server has taken them.</summary>
public sealed class NotificationPopup : UIView<NotificationPopupData>
{
    /// <summary>The competitions have no switch; their setting is sent back as it is.</summary>
    static readonly (PushNotificationSettingType Group, string Icon, AnalyticsButtonKind Button)[] switches =
    [
        (PushNotificationSettingType.Night, "settings/moon", AnalyticsButtonKind.notif_Night),
        (PushNotificationSettingType.Service, "menu/mail", AnalyticsButtonKind.notif_Service),
        (PushNotificationSettingType.Chest, "chest/rare", AnalyticsButtonKind.notif_Chests),
        (PushNotificationSettingType.Store, "menu/bank", AnalyticsButtonKind.notif_Store),
        (PushNotificationSettingType.Energy, "currency/energy", AnalyticsButtonKind.notif_Energy),
        (PushNotificationSettingType.Calendar, "menu/calendar", AnalyticsButtonKind.notif_Calendar),
        (PushNotificationSettingType.Clan, "menu/clan", AnalyticsButtonKind.notif_Clans),
    ];

    [Inject] readonly PushNotificationsController notifications = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    readonly SortedSet<PushNotificationSettingType> disabled = [];

    public void Accept()
    {
        if (!rpc.Connected)
        {
            errors.ShowNotificationNoNetwork();
            return;
        }

        List<PushNotificationSettingType> sent = [.. disabled];
        if (sent.Count > 0)
            ReportChanges();
        ActivateSpinner();
        rpc.Rpc.Request(new SetPushNotificationSettingsRequest { DisabledPushSettings = sent }).Subscribe(result => OnResponce(result, sent));
        if (sent.Count == 0)
            CloseSelf();
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.Notifications_Title, emblem: "settings/bell").Body;
        var column = body.AddColumn(10);
        foreach (var (group, icon, _) in switches)
        {
            column.AddSettingRow(icon, () => ScriptLocalization.Get($"Notifications_{group}"), height: 124)
                .AddSettingSwitch(() => !disabled.Contains(group), on => Switch(group, on));
        }

        body.AddButtonRow().AddButton(EButtonColor.Green, () => ScriptLocalization.Notifications_Save, Accept).EnableIf(() => !SpinnerActive);
    }

    protected override void OnOpen()
    {
        disabled.UnionWith(notifications.DisabledNotifs ?? []);
        RebindAll();
    }

    void Switch(PushNotificationSettingType group, bool on)
    {
        if (on)
            disabled.Remove(group);
        else
            disabled.Add(group);
    }

    void ReportChanges()
    {
        foreach (var (group, _, button) in switches)
        {
            var isOn = !disabled.Contains(group);
            if (isOn != notifications.IsNotifEnabled(group))
                analytics.SendUiButtonStatusEvent(button, isOn ? "on" : "off");
        }
    }

    /// <summary>The popup may be gone by now.</summary>
    void OnResponce(RequestResult<SetPushNotificationSettingsResponse> result, List<PushNotificationSettingType> sent)
    {
        if (result.IsSuccess)
            notifications.DisabledNotifs = sent;
        else
            errors.ShowNotificationNoNetwork();

        if (!HasContent)
            return;

        ResetSpinner();
        if (result.IsSuccess)
            CloseSelf();
    }
}
