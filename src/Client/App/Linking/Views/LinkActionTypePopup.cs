using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class LinkActionTypePopupData : UIData
{
    /// <summary>The button that was pressed.</summary>
    public UiRect? Anhor;

    public SocialPlatformKind PlatformKind;
}

/// <summary>Link or restore: a small menu at the button of one service. A choice closes it, and so does a tap beside it.</summary>
public sealed class LinkActionTypePopup : UIView<LinkActionTypePopupData>
{
    [Inject] readonly SocialController social = null!;

    UiRect popupTransform = null!;

    public bool IsLinked => social.GetSocialPlatformByKind(Kind) is { IsLinked: true };
    public string LinkButtonText => IsLinked ? ScriptLocalization.service_linked_button : ScriptLocalization.service_link;

    SocialPlatformKind Kind => Data?.PlatformKind ?? SocialPlatformKind.None;

    public void Link() => social.LinkPlatform(Kind, SocialActionKind.Link);
    public void Restore() => social.LinkPlatform(Kind, SocialActionKind.Restore);

    protected override void Build(UiRect root)
    {
        var signals = root.AddCloseSignals(WindowType.Popup);
        root.AddShade(0.45f).Object.Add<Button>().Clicked.Wire(signals.OnBackClick);

        popupTransform = root.AddPart("Menu").Anchor(Alignment.Centre, 0, 0, 0, 0);
        var menu = popupTransform.AddPanel("panel/window").Anchor(Alignment.Centre, -60, 0, 540, 372).Rect;
        menu.Object.Add(new VerticalGroup { Padding = new Margins(48, 48, 48, 48), Spacing = 28 });
        menu.AddButton(EButtonColor.Green, () => LinkButtonText, Link).EnableIf(() => !IsLinked).Clicked.Wire(signals.OnBackClick);
        menu.AddButton(EButtonColor.Blue, () => ScriptLocalization.LinkAccount_Restore, Restore).Clicked.Wire(signals.OnBackClick);
        WindowMotion.Add(root.Object, menu);
    }

    protected override void OnOpen()
    {
        social.SubscribeOnLinks(Lifetime, RebindAll);
        if (Data?.Anhor.Live() is { } anchor)
            popupTransform.Position = anchor.Position;
    }
}
