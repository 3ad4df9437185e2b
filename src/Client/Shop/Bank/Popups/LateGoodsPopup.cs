using Game.Net;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Dtos;

namespace Game.UI.Views;

public sealed class LateGoodsPopupData(InventoryDeltaDto goods) : UIData
{
    public InventoryDeltaDto Goods => goods;
}

/// <summary>Shows what has come when its own window was long closed. It is the player's already.</summary>
public sealed class LateGoodsPopup : UIView<LateGoodsPopupData>
{
    [Inject] readonly LootBagDtoToLootDescriptorConverter toLoot = null!;
    [Inject] readonly EquipmentRewardController equipmentRewards = null!;

    public LootDescriptor[] Loot => Data is not { Goods: var goods } ? [] : toLoot.Convert(new()
    {
        Crystals = goods.Crystal,
        Gold = goods.Gold,
        Energy = goods.Energy,
        Xp = goods.Xp,
        Items = [.. goods.Created ?? [], .. goods.Updated ?? []],
    });

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.LateGoods_Title, banner: EButtonColor.Gold).Body;
        body.AddGifts(this, () => Loot);
        body.AddPaper(() => ScriptLocalization.LateGoods_Text);
        body.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Continue, Continue);
    }

    /// <summary>Equipment is shown as a surprise, and revealed after that.</summary>
    void Continue()
    {
        CloseSelf();
        equipmentRewards.ShowCreated(Data?.Goods);
    }
}
