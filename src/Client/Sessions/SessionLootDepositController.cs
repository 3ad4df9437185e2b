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
/// once however often it is told. While it can't be reached, the reward is credited here, once. A result waits for the account that
/// fought, even if another account plays on this device meanwhile.
/// </summary>
public sealed class SessionLootDepositController : Controller
{
    /// <summary>The pauses between attempts; each is twice as long as the one before.</summary>
    const float FirstPauseSeconds = 2, LongestPauseSeconds = 60;

    [Inject] readonly SessionResultStorage<SessionResult> storage = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionEnding ending = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly TimerController timers = null!;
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
    Signal onDelayed = null!, onRefused = null!;
    Lifetime.Definition? nextAttempt;
    float pause = FirstPauseSeconds;

    /// <summary>The server has confirmed a result.</summary>
    public ISignalSubsribe<BattleCompleteResponse, SessionResult> OnSendBattleComplete => onSendBattleComplete;

    /// <summary>A result has been paid, by the server or here; with it, whether its mission was won.</summary>
    public ISignalSubsribe<SessionResult, bool> OnDeposit => onDeposit;

    /// <summary>The server could not take a result, which will be sent again. Fires once until it has.</summary>
    public ISignalSubsribe OnDelayed => onDelayed;

    /// <summary>The server has refused a result for good.</summary>
    public ISignalSubsribe OnRefused => onRefused;

    /// <summary>No result of this account waits for delivery.</summary>
    public bool DepositStorageIsEmpty => !Waiting.Any();

    /// <summary>The player has not been told yet of a result that was refused.</summary>
    public bool HasRefused => Own.Any(entry => entry.Item.WasRefused);

    IEnumerable<(int Id, SessionResult Item)> Own => storage.Where(entry => entry.Item.BelongsTo(authorization.AccountId));
    IEnumerable<(int Id, SessionResult Item)> Waiting => Own.Where(entry => !entry.Item.WasRefused);

    /// <summary>Stores the result and sends it, before any older one: the player is waiting for this one.</summary>
    public void Deposit(SessionResult result)
    {
        result.AccountLevelBeforeDeposit = user.AccountLevel.Current;
        var id = storage.Add(result);
        if (result.BelongsTo(authorization.AccountId))
            Deliver(id, result, onAnswered: null);
    }

    /// <summary>Sends the first result that waits. In a battle, only one whose reward has been seen already: the others have a window to show.</summary>
    /// <param name="onAnswered">Runs when the server has answered; at once when there is nothing to send.</param>
    public void SendBattleCompleteInfo(Action? onAnswered = null)
    {
        var isInBattle = stateManager.State.Is(GameState.PlayBase);
        if (Waiting.FirstOrDefault(entry => !isInBattle || entry.Item.DidDepositReward) is (var id, { } result))
        {
            Deliver(id, result, onAnswered);
            return;
        }

        onAnswered?.Invoke();
        TryAgainLater();
    }

    /// <summary>The player has been told.</summary>
    public void ForgetRefused()
    {
        foreach (var (id, _) in Own.Where(entry => entry.Item.WasRefused).ToList())
            storage.Take(id);
    }

    protected override void OnPreinitialize()
    {
        onSendBattleComplete = new(Lifetime);
        onDeposit = new(Lifetime);
        onDelayed = new(Lifetime);
        onRefused = new(Lifetime);
    }

    protected override void OnInitialize() => stateManager.SubscribeOnEnter(Lifetime, GameState.Menu, () =>
    {
        if (nextAttempt != null)
            SendBattleCompleteInfo();
    });

    void Deliver(int id, SessionResult result, Action? onAnswered)
    {
        nextAttempt?.Terminate();
        Send(result).Subscribe(answer =>
        {
            // The connection may have come back while the result was on its way, which sent it a second time.
            var waiting = storage.FirstOrDefault(entry => entry.Id == id && entry.Item.BattleId == result.BattleId).Item;
            var isPaid = waiting == null || Settle(id, waiting, answer);
            onAnswered?.Invoke();
            if (isPaid && waiting != null && IsNews(waiting, answer))
                onDeposit.Fire(waiting, waiting.DidCompleteChapter);
            TryAgainLater();
        });
    }

    /// <summary>After a pause, sends the first result that still waits.</summary>
    void TryAgainLater()
    {
        nextAttempt?.Terminate();
        nextAttempt = null;
        if (DepositStorageIsEmpty)
            return;

        nextAttempt = Lifetime.DefineNested();
        timers.Delay(nextAttempt.Lifetime, pause, () => SendBattleCompleteInfo());
        pause = Math.Min(2 * pause, LongestPauseSeconds);
    }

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
        Level = Math.Max(result.LevelsCompleted, result.DidCompleteChapter ? LevelsIn(result.ChapterMission) : 0),
        GainedXp = result.Experience,
        GainedGold = result.Gold,
        GainedCrystal = result.Crystal,
        UsedWeapon = result.UsedWeapon,
        Statistics = statisticsConverter.Convert(result),
        GainedItems = [.. result.Equipment.Select(Convert).OfType<InventoryItemDto>(), .. Keys(result).Where(keys => keys.Count > 0)],
    };

    /// <summary>A new version of the game may have made the mission longer while its victory waited.</summary>
    int LevelsIn(ChapterMission mission) => descriptions.GetMissionDescription(mission)?.GetLevelCount() ?? 0;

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

    /// <summary>Whether the result is paid, by the server or here.</summary>
    bool Settle(int id, SessionResult result, RequestResult<BattleCompleteResponse> answer)
    {
        // A new version of the game may lack an item. It was not sent then, and can't be shown or credited here.
        result.Equipment = Array.FindAll(result.Equipment, item => descriptions.GetEquipmentDescription(item.Id, item.Type) != null);

        var isForgotten = IsOfUnknownBattle(answer.Result);
        if (answer is { IsSuccess: true, Result: { } confirmation } && !isForgotten)
        {
            Confirm(id, result, confirmation);
            return true;
        }

        if (answer.IsNetworkError || answer.Status == ResponseStatusCode.GatewayTimeout)
        {
            if (!result.DidDepositReward)
                CreditLocally(id, result);
            return true;
        }

        // It must hold up neither the results behind it nor the player, who may be waiting for it in a won room.
        if (session.IsNewGame && stateManager.State.Is(GameState.PlayBase))
            ending.GoToLobby();
        if (isForgotten || answer.Status == ResponseStatusCode.BadRequest)
            Refuse(id, result, isForgotten ? "it knows no such battle" : $"{answer.Error}");
        else
            Delay(id);
        return false;
    }

    /// <summary>The server refuses no battle that it doesn't know, but grants nothing for it.</summary>
    static bool IsOfUnknownBattle(BattleCompleteResponse? answer) =>
        answer is { InventoryDelta: { Xp: 0, Gold: 0, Crystal: 0, Created: null or [], Updated: null or [] } }
        && (answer is not { IgnoredXp: 0, IgnoredGold: 0, IgnoredCrystal: 0 } || answer.IgnoredItems is [_, ..]);

    void Delay(int id)
    {
        storage.MoveToEnd(id);
        if (pause == FirstPauseSeconds)
            onDelayed.Fire();
    }

    void Refuse(int id, SessionResult result, string reason)
    {
        Log.Write(LogType.Warning, $"The server has refused the result of battle {result.BattleId}: {reason}");
        var refused = result.Clone();
        refused.WasRefused = true;
        storage.UpdateElement(id, refused);
        onRefused.Fire();
    }

    void Confirm(int id, SessionResult result, BattleCompleteResponse confirmation)
    {
        pause = FirstPauseSeconds;
        storage.Take(id);
        result.LeaveOut(confirmation);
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
