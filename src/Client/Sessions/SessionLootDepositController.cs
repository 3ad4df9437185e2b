using Game.Analytics;
using Game.Controllers.States;
using Game.Descriptions;
using Game.Net;
using Game.Worlds;
using Platform;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Sessions;

/// <summary>
/// Delivers the results of sessions. A result stays on the device until the server has confirmed it, and the server pays each battle
/// once however often it is told. While it can't be reached, the reward is credited here, once.
/// </summary>
public sealed class SessionLootDepositController : Controller
{
    [Inject] readonly SessionResultStorage<SessionResult> storage = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserGoldController gold = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserExperienceController experience = null!;
    [Inject] readonly ItemDataToItemDtoConverter itemConverter = null!;
    [Inject] readonly SessionResultToBattleStatisticsDto statisticsConverter = null!;
    [Inject] readonly AnalyticsKeyValueProxyController analyticsValues = null!;

    Signal<BattleCompleteResponse, SessionResult> onSendBattleComplete = null!;
    Signal<SessionResult, bool> onDeposit = null!;

    /// <summary>The server has confirmed a result.</summary>
    public ISignalSubsribe<BattleCompleteResponse, SessionResult> OnSendBattleComplete => onSendBattleComplete;

    /// <summary>A result has been paid, by the server or here; with it, whether its mission was won.</summary>
    public ISignalSubsribe<SessionResult, bool> OnDeposit => onDeposit;

    /// <summary>No result waits for delivery.</summary>
    public bool DepositStorageIsEmpty => !storage.Any();

    /// <summary>Stores the result and sends it, before any older one: the player is waiting for this one.</summary>
    public void Deposit(SessionResult result)
    {
        result.AccountLevelBeforeDeposit = user.AccountLevel.Current;
        Deliver(storage.Add(result), result, onComplete: null);
    }

    /// <summary>Sends the first result that waits.</summary>
    /// <param name="onComplete">Runs when it is paid; at once when none waits.</param>
    /// <param name="onRefused">Runs instead when the server refuses it.</param>
    public void SendBattleCompleteInfo(Action? onComplete, Action? onRefused = null)
    {
        if (storage.FirstOrDefault() is (var id, { } result)) Deliver(id, result, onComplete, onRefused);
        else onComplete?.Invoke();
    }

    protected override void OnPreinitialize()
    {
        onSendBattleComplete = new(Lifetime);
        onDeposit = new(Lifetime);
    }

    void Deliver(int id, SessionResult result, Action? onComplete, Action? onRefused = null) => Send(result).Subscribe(answer =>
    {
        // The connection may have come back while the result was on its way, which sent it a second time.
        var waiting = storage.FirstOrDefault(entry => entry.Id == id && entry.Item.BattleId == result.BattleId).Item;
        if (waiting != null && !Settle(id, waiting, answer))
        {
            onRefused?.Invoke();
            return;
        }

        onComplete?.Invoke();
        if (waiting != null && IsNews(waiting, answer)) onDeposit.Fire(waiting, waiting.DidCompleteChapter);
    });

    /// <summary>A result that was credited here has been shown. Its confirmation is worth showing too, but not in the middle of the next mission.</summary>
    bool IsNews(SessionResult result, RequestResult answer) =>
        !result.DidDepositReward || (answer.IsSuccess && session.IsNewGame && !stateManager.State.Is(GameState.PlayBase));

    IAsyncResponse<BattleCompleteResponse> Send(SessionResult result)
    {
        analyticsValues.SaveValue(AnalyticsConstants.BATTLE_COMPLETE_EQUIPMENT_DROP, session.GetSessionDataForAnalytic);
        return result.DidPlayWithBuddy
            ? rpcController.Rpc.Request(Request<BattleWithSnapshotCompleteRequest>(result))
            : rpcController.Rpc.Request(Request<BattleCompleteRequest>(result));
    }

    T Request<T>(SessionResult result) where T : BattleCompleteRequest, new() => new()
    {
        BattleId = result.BattleId,
        Chapter = result.ChapterMission.Chapter.ToInt(),
        Mission = result.ChapterMission.Mission.ToInt(),
        Level = result.LevelsCompleted,
        GainedXp = result.Experience,
        GainedGold = result.Gold,
        GainedCrystal = result.Crystal,
        UsedWeapon = result.UsedWeapon,
        Statistics = statisticsConverter.Convert(result),
        GainedItems = [.. result.Equipment.Select(Convert).OfType<InventoryItemDto>(), .. Keys(result).Where(keys => keys.Count > 0)],
    };

    EquipmentItemDto? Convert(EquipmentData item)
    {
        try
        {
            return itemConverter.Convert(item);
        }
        catch (Exception exception) when (exception is KeyNotFoundException or ArgumentException)
        {
            Log.Write(LogType.Error, $"{exception.Message}\nItem will be ignored, but the result would be sent.");
            return null;
        }
    }

    static ResourceItemDto[] Keys(SessionResult result) =>
    [
        new() { ItemType = ResourceItemType.UncommonKey, Count = result.UncommonKey },
        new() { ItemType = ResourceItemType.CommonKey, Count = result.CommonKey },
        new() { ItemType = ResourceItemType.RareKey, Count = result.RareKey },
        new() { ItemType = ResourceItemType.EpicKey, Count = result.EpicKey },
        new() { ItemType = ResourceItemType.LegendaryKey, Count = result.LegendaryKey },
        new() { ItemType = ResourceItemType.MythicKey, Count = result.MythicKey },
    ];

    /// <summary>False when the server has refused the result.</summary>
    bool Settle(int id, SessionResult result, RequestResult<BattleCompleteResponse> answer)
    {
        if (answer is { IsSuccess: true, Result: { } confirmation })
        {
            Confirm(id, result, confirmation);
            return true;
        }

        if (answer.IsNetworkError || answer.Status == ResponseStatusCode.GatewayTimeout)
        {
            if (!result.DidDepositReward) CreditLocally(id, result);
            return true;
        }

        // It must hold up neither the results behind it nor the player, who may be waiting for it in a won room.
        storage.MoveToEnd(id);
        if (session.IsNewGame && stateManager.State.Is(GameState.PlayBase)) session.GoToLobby();
        return false;
    }

    void Confirm(int id, SessionResult result, BattleCompleteResponse confirmation)
    {
        storage.Take(id);
        onSendBattleComplete.Fire(confirmation, result);
        user.Energy.Current = confirmation.Energy;
        user.EnergyRegenTimestamp = Game.ServerToLocalTime(confirmation.EnergyRegenTimestamp);
    }

    void CreditLocally(int id, SessionResult result)
    {
        var credited = result.Clone();
        credited.DidDepositReward = true;
        storage.UpdateElement(id, credited);
        gold.AddGold(result.Gold);
        crystals.AddCrystal(result.Crystal);
        equipment.AddEquipment(result.Equipment);
        experience.AddAccountExperience(result.Experience);
    }
}
