using Game.Net;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Settings.Game.Entity;

namespace Game.UI.Views;

public sealed class GameEntryGiftsPopupData : UIData
{
    public Action? onClose;
}

/// <summary>The gifts that wait when the lobby opens, claimed one at a time. It closes with the last one.</summary>
public sealed class GameEntryGiftsPopup : UIView<GameEntryGiftsPopupData>
{
    const float TallestList = 1000;

    [Inject] readonly GameEntryGiftsController gifts = null!;
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIErrorMessageController errors = null!;

    List<BaseGEGiftsItem> waiting = [];

    /// <summary>A claim is on its way.</summary>
    public bool IsProcessing => SpinnerActive;

    public string AvailableRewardsToClaim => $"{waiting.Count}";

    public void Claim(BaseGEGiftsItem gift)
    {
        if (IsProcessing)
            return;
        if (!rpc.Connected)
        {
            errors.ShowNotificationNoNetwork();
            return;
        }

        ActivateSpinner();
        RebindAll();
        gift.GetGift(() =>
        {
            if (gift.IsGiftClaimed)
                UiSound.Play(AudioId.RewardItem);
            if (HasContent)
                RefreshContent();
        });
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddPopup(() => ScriptLocalization.Gifts_Title, "menu/gift", EButtonColor.Gold);
        frame.Title.Rect.Parent!.WithBadge(() => AvailableRewardsToClaim, EButtonColor.Green);
        frame.Body.AddScrollingWell(TallestList).BindList(() => waiting, (GameEntryGiftsItem row, BaseGEGiftsItem gift) => row.Init(gift, this));
    }

    protected override void OnOpen()
    {
        gifts.Refresh();
        waiting = gifts.ItemDatas.ConvertAll(BaseGEGiftsItem.Of);
        foreach (var gift in waiting)
            injector.Inject(gift);
        RefreshContent();
    }

    protected override void OnClose() => Data?.onClose?.Invoke();

    void RefreshContent()
    {
        ResetSpinner();
        waiting = waiting.FindAll(gift => !gift.IsOver);
        if (waiting is [])
            CloseSelf();
        else
            RebindAll();
    }
}

public sealed class GameEntryGiftsItem : APropertyBindableBehaviour
{
    const int Cells = 4;

    BaseGEGiftsItem gift = null!;
    GameEntryGiftsPopup popup = null!;

    public bool IsButtonActive => !popup.IsProcessing;

    public void Init(BaseGEGiftsItem shown, GameEntryGiftsPopup parent)
    {
        gift = shown;
        popup = parent;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.DefaultSize(800, 284).Object.Add(new Image { Sprite = Sprite.Of("row/plain") });
        var head = root.AddRow(20).AlongTop(16, 108, margin: 26);
        head.AddPicture(() => Sprite.Of(gift.Icon)).PreferredSize(96, 96).KeepsAspect = true;
        head.AddRowTitle(() => gift.TitleText).AddText(() => gift.DescriptionText, Theme.Note, Alignment.Left).PreferredSize(height: 38);

        root.AddPart("Rewards").Anchor(Alignment.BottomLeft, 26, -26, 510, 120).AddGrid(Cells, 120, 120, 10).Fill()
            .BindList(() => gift.RewardsDescription.Take(Cells), (LootItem cell, LootDescriptor loot) => cell.Init(loot));
        root.AddClaimButton(() => IsButtonActive ? RowState.Ready : RowState.Plain, () => popup.Claim(gift)).Anchor(Alignment.BottomRight, -26, -32, 230, 104);
    }
}
