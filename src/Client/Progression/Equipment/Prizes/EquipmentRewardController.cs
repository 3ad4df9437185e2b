using Game.Extensions;
using Game.Net;
using Game.UI;
using Game.UI.Views;
using Game.Utils.Extensions;
using Kalvo.Engine.Descriptions.Roulette;
using Settings.Game;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;

namespace Game;

/// <summary>Holds the items that came last, for the window that reveals them.</summary>
public sealed class EquipmentRewardController : Controller
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ItemDataToItemDtoConverter converter = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public List<EquipmentData> EquipmentData { get; } = [];

    /// <summary>Takes the items that a change of the inventory has created.</summary>
    public void SetEquipmentData(InventoryDeltaDto? delta)
    {
        ClearEquipmentData();
        foreach (var item in delta?.Created?.OfType<EquipmentItemDto>() ?? [])
            if (settings.Items.Find(row => row.Id == item.DescriptorId) is { } row)
                EquipmentData.Add(new() { ObjectId = item.Id, Level = item.Level, Type = item.ItemType.ToEquipmentType(), Id = row.ClientId });
    }

    /// <summary>Takes the prize of a wheel, which the player does not own yet.</summary>
    public void SetEquipmentData(RouletteItemDescription prize)
    {
        ClearEquipmentData();
        EquipmentData.Add(new() { Type = prize.Type.ToEquipmentType(), Id = prize.EquipmentId });
    }

    /// <summary>Reveals the held items, if there are any, and lets them go: they are new only once.</summary>
    public void ShowReceived()
    {
        if (EquipmentData.Count == 0)
            return;

        uiConfig.EquipmentRewardWindow.Open(new EquipmentRewardData([.. EquipmentData]));
        ClearEquipmentData();
    }

    /// <summary>Opens the window on the items that a change of the inventory has created, if there are any; the held ones stay.</summary>
    public void ShowCreated(InventoryDeltaDto? delta)
    {
        if (converter.ConvertEquipment(delta?.Created) is [_, ..] items)
            uiConfig.EquipmentRewardWindow.Open(new EquipmentRewardData(items));
    }

    public void ClearEquipmentData() => EquipmentData.Clear();

    protected override void OnInitialize()
    {
        rpc.SubscribeOnResponse<BattleCompleteResponse, BattleCompleteRequest>(Lifetime, (answer, _) => CollectOfNewLevels(answer));
        rpc.SubscribeOnResponse<BattleCompleteResponse, BattleWithSnapshotCompleteRequest>(Lifetime, (answer, _) => CollectOfNewLevels(answer));
    }

    void CollectOfNewLevels(BattleCompleteResponse answer)
    {
        if (answer.Levelups?.LastOrDefault(levelUp => levelUp.InventoryDelta != null) is { } last)
            SetEquipmentData(last.InventoryDelta);
    }
}
