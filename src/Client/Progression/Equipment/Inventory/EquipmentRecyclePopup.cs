using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;
using Settings.Game;

namespace Game.UI.Views;

public sealed class EquipmentRecyclePopupData(EquipmentData? equipment) : UIData
{
    public EquipmentData? Equipment => equipment;
}

/// <summary>Asks before an item is given back for gold. After a refusal it stays, and can be tried again.</summary>
public sealed class EquipmentRecyclePopup : UIView<EquipmentRecyclePopupData>
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    EquipmentItem card = null!;

    public int GoldCost => Data?.Equipment is { } item && settings.RowOf(item) is { } row
        ? settings.GetEquipmentResolveGoldCompensation(row, (int)campaign.CampaignProgress.ChapterId, item.Level)
        : 0;

    public void RecycleItem()
    {
        if (SpinnerActive || Data?.Equipment is not { } item)
            return;

        ActivateSpinner();
        equipment.RecycleEquipment(item).Subscribe(result =>
        {
            if (!HasContent)
                return;

            if (result.IsSuccess)
                CloseSelf();
            else
                ResetSpinner();
        });
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.Recycle_Title).Body;
        var trade = body.AddPicture("panel/well").PreferredSize(height: 290).Rect;
        card = trade.AddPart<EquipmentItem>().Anchor(Alignment.Centre, -220, 0, ItemCard.Width, ItemCard.Height);
        trade.AddPicture("mark/next").Anchor(Alignment.Centre, 0, 0, 110, 110).Rect.Floats(8, 0, 1.4f);
        trade.AddRewardCell().Anchor(Alignment.Centre, 220, 0, ItemCard.Width, ItemCard.Height)
            .Bind(() => new CardFace(Sprite.Of("currency/gold-bag"), RarityKind.Gold, GoldCost.ToCommaString()));
        body.AddPaper(() => ScriptLocalization.Recycle_Text);

        var buttons = body.AddButtonRow();
        buttons.AddButton(EButtonColor.Red, () => ScriptLocalization.Cancel, CloseSelf);
        buttons.AddButton(EButtonColor.Green, () => ScriptLocalization.Inventory_Recycle, RecycleItem).EnableIf(() => !SpinnerActive).IgnoreHurry();
    }

    protected override void OnOpen() => card.Init(Lifetime, Data?.Equipment);
}
