using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class FusionWarningPopupData : UIData
{
    public string? Title, Content;
    public required EquipmentData ItemData;

    /// <summary>The player has backed out.</summary>
    public Action? OnCloseEvent;

    public bool DisableBackButtonClick;
}

/// <summary>Tells that an item must be upgraded before it is fused, and lets the player do so on the spot.</summary>
public sealed class FusionWarningPopup : UIView<FusionWarningPopupData>
{
    EquipmentInfoItem panel = null!;

    public string? Title => Data?.Title;
    public string? BodyText => Data?.Content;

    public override void OnBackPress()
    {
        if (Data is not { DisableBackButtonClick: true })
            Object.Get<UICloseSignalsComponent>()!.OnBackClick();
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => Title, emblem: "fuse/anvil").Body;
        body.AddPaper(() => BodyText);
        panel = body.AddPart(new EquipmentInfoItem { CanRecycle = false });
    }

    protected override void OnOpen()
    {
        if (Data?.OnCloseEvent is { } onClose)
            Object.Get<UICloseSignalsComponent>()!.SubscribeOnBackClick(Lifetime, onClose);
        panel.Init(Lifetime, Data?.ItemData);
    }
}
