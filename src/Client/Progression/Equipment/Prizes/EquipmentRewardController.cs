using Game.Extensions;
using Game.Net;
using Game.Utils.Extensions;
using Kalvo.Engine.Descriptions.Roulette;
using Settings.Game;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;

namespace Game;

/// <summary>Holds the items that came last, for the window that reveals them. Showing them does not clear the list.</summary>
public sealed class EquipmentRewardController : Controller
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;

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

    public void ClearEquipmentData() => EquipmentData.Clear();

    protected override void OnInitialize() => rpc.SubscribeOnResponse<BattleCompleteResponse, BattleCompleteRequest>(Lifetime, (answer, _) =>
    {
        if (answer.Levelups?.LastOrDefault(levelUp => levelUp.InventoryDelta != null) is { } last) SetEquipmentData(last.InventoryDelta);
    });
}
