using Game.Net;
using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Views;

/// <summary>The outside services to which the game can be linked, or from which it can be restored.</summary>
public sealed class LinkAccountActionPopup : UIView
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly SocialController social = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public SocialPlatformKind NativeProviderIcon => social.NativeSocialPlatform.SocialPlatformKind;
    public string NativeProviderName => SocialController.GetPlatformName(NativeProviderIcon);
    public string InfoText => NativeProviderIcon == SocialPlatformKind.GooglePlay ? ScriptLocalization.link_base_hint : ScriptLocalization.link_base_hint_gc;
    public bool NativeProviderButtonIsEnabled => !social.NativeSocialPlatform.IsLinked;
    public bool FacebookProviderButtonIsEnabled => !social.FacebookSocialPlatform.IsLinked;
    public bool NetworkIsEnabled => rpc.Connected;

    public void OnNativeButtonClick(UiRect anchor) => OpenMenu(anchor, NativeProviderIcon);
    public void OnFacebookButtonClick(UiRect anchor) => OpenMenu(anchor, SocialPlatformKind.Facebook);
    public void OnOrvellButtonClick(UiRect anchor) => OpenMenu(anchor, SocialPlatformKind.Orvell);

    protected override void Build(UiRect root)
    {
        var popup = root.AddPopup(() => ScriptLocalization.LinkAccount_Title, emblem: "link/cloud");
        popup.Body.AddPaper(() => InfoText);
        AddProvider(popup.Body, () => NativeProviderIcon, () => NativeProviderName, () => NativeProviderButtonIsEnabled, OnNativeButtonClick);
        AddProvider(popup.Body, () => SocialPlatformKind.Facebook, () => ScriptLocalization.Facebook_Name,
            () => FacebookProviderButtonIsEnabled, OnFacebookButtonClick);
        AddProvider(popup.Body, () => SocialPlatformKind.Orvell, () => ScriptLocalization.Orvell_Name, () => true, OnOrvellButtonClick);
    }

    protected override void OnOpen()
    {
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ => RebindAll());
        social.SubscribeOnLinks(Lifetime, RebindAll);
        social.OnResult.Subscribe(Lifetime, isLinked =>
        {
            if (isLinked)
                CloseSelf();
        });
    }

    void AddProvider(UiRect column, Func<SocialPlatformKind> kind, Func<string> name, Func<bool> isOpen, Action<UiRect> onClick)
    {
        var row = column.AddPart("Provider").AsListRow(height: 152);
        row.AddPicture(() => Sprite.Of($"link/{kind()}")).PreferredSize(108, 108).KeepsAspect = true;
        row.AddRowTitle(name);
        var place = row.AddPart("Choose").PreferredSize(320, 104);
        place.AddButton(
                EButtonColor.Blue, () => isOpen() ? ScriptLocalization.SettingsWindow_Choose : ScriptLocalization.service_linked_button,
                () => onClick(place), style: Theme.Number)
            .Fill().EnableIf(() => isOpen() && NetworkIsEnabled);
    }

    void OpenMenu(UiRect anchor, SocialPlatformKind kind)
    {
        if (uiConfig.LinkActionTypePopup.View == null)
            uiConfig.LinkActionTypePopup.Open(new LinkActionTypePopupData { Anhor = anchor, PlatformKind = kind });
    }
}
