using Game.Utils.Extensions;
using PellucorSDK;
using Settings.Game.Enums;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Analytics;

/// <summary>
/// Reports the currencies, keys and materials that the player gets and spends, each with its cause and the balance after it. This file knows
/// how a movement is sent; the others know what causes one.
/// </summary>
public sealed partial class ProductMovementAnalyticsController : Controller
{
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    /// <summary>What was paid for by watching a video.</summary>
    public void OnAdApply(InventoryDeltaDto delta, ReceiveTriggerSourceId source, string triggerId) => SendGains(delta, Received(source, triggerId));

    public void ParseInventoryDtoOnReceive(InventoryDeltaDto delta, ReceiveTriggerSourceId source, string triggerId, AnMovementAction action) =>
        SendGains(delta, new(action, $"{source}", triggerId));

    static Cause Received(ReceiveTriggerSourceId source, object? triggerId = null) => new(AnMovementAction.received, $"{source}", $"{triggerId}");
    static Cause Spent(SpendTriggerSourceId source, object? triggerId = null) => new(AnMovementAction.spend, $"{source}", $"{triggerId}");

    static AnProductType ProductOf(ChestType key) => AnProductType.Common_key + (int)key;

    static AnProductType ProductOf(ResourceItemType resource) => resource switch
    {
        >= ResourceItemType.Weapon and <= ResourceItemType.Pet => AnProductType.s_Weapon + (int)resource,
        _ when resource.CanConvertToChestType() => ProductOf(resource.ToChestType()),
        _ => AnProductType.Undefined,
    };

    static AnProductType ProductOf(LootItemType loot) => loot switch
    {
        LootItemType.Energy => AnProductType.Energy,
        LootItemType.Gold => AnProductType.Gold,
        LootItemType.Crystal => AnProductType.Gems,
        _ when loot.IsKey() => ProductOf(loot.ToChestType()),
        _ => AnProductType.Undefined,
    };

    static IEnumerable<ResourceItemDto> Resources(List<InventoryItemDto>? entries) => entries?.OfType<ResourceItemDto>() ?? [];

    /// <summary>A resource that is no product is skipped; in a store purchase, the resources after it are not reported either.</summary>
    void SendGains(InventoryDeltaDto? delta, Cause cause)
    {
        if (delta == null)
            return;

        Send(AnProductType.Gems, Math.Max(delta.Crystal, 0), cause);
        Send(AnProductType.Gold, Math.Max(delta.Gold, 0), cause);
        Send(AnProductType.Energy, Math.Max(delta.Energy, 0), cause);
        foreach (var item in Resources(delta.Created).Concat(Resources(delta.Updated)).Where(item => item.Count > 0))
        {
            var product = ProductOf(item.ItemType);
            if (product == AnProductType.Undefined && cause.Action == AnMovementAction.IAP)
                return;
            Send(product, item.Count, cause);
        }
    }

    void SendCosts(InventoryDeltaDto delta, Cause cause)
    {
        Send(AnProductType.Gems, Math.Min(delta.Crystal, 0), cause);
        Send(AnProductType.Gold, Math.Min(delta.Gold, 0), cause);
        Send(AnProductType.Energy, Math.Min(delta.Energy, 0), Spent(SpendTriggerSourceId.gameplay, cause.TriggerId));
        foreach (var item in Resources(delta.Updated))
            Send(ProductOf(item.ItemType), Math.Min(item.Count, 0), cause);
    }

    /// <param name="amount">Its sign is dropped; 0 is not reported.</param>
    /// <param name="reportedLater">The part of the balance that belongs to movements reported after this one.</param>
    void Send(AnProductType product, long amount, Cause cause, long reportedLater = 0)
    {
        if (amount == 0 || product == AnProductType.Undefined)
            return;

        analytics.SendProductMovement(new ProductMovementInfo
        {
            ProductType = $"{product}",
            ProductAmount = Math.Abs(amount),
            ProductBalance = BalanceOf(product) - reportedLater,
            Action = $"{cause.Action}",
            TriggerSourceId = cause.Source,
            TriggerId = cause.TriggerId,
            LevelId = user.AccountLevel.Current + (cause.Source == nameof(ReceiveTriggerSourceId.level_up) ? 1 : 0),
            SecondaryLevelId = (int)campaign.CampaignProgress.ChapterId,
        });
    }

    /// <summary>The device doesn't count materials.</summary>
    long BalanceOf(AnProductType product) => product switch
    {
        AnProductType.Gems => user.Crystal.Current,
        AnProductType.Gold => user.Gold.Current,
        AnProductType.Energy => user.Energy.Current,
        >= AnProductType.Common_key and <= AnProductType.Mythic_key => user.GetKeys((ChestType)(product - AnProductType.Common_key)),
        _ => 0,
    };

    readonly record struct Cause(AnMovementAction Action, string Source, string TriggerId);
}
