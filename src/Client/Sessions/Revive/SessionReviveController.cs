using Game.Net;
using Game.Shop;
using Game.UI;
using Game.UI.Views;
using Game.Worlds;
using Newtonsoft.Json;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Game.Sessions;

/// <summary>
/// The revivals that a session has left, in the order of the settings. It offers the next one and tells the battle the answer. What was asked
/// of the server is stored until then: the next start asks again, and the server charges each revival once.
/// </summary>
public sealed class SessionReviveController : Controller
{
    [Inject] readonly PersistenceController persistenceController = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly RewardedVideoController rewardedVideo = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionHealthController health = null!;
    [Inject] readonly UserCrystalController crystals = null!;

    PersistenceValueSubscriber<int> usedSteps = null!;
    PersistenceValueSubscriber<string> offlineNumbers = null!, asked = null!;
    Signal onSuccessfulRevive = null!, onCancelRevive = null!;
    Signal<int> onReviveInOffline = null!;

    public ISignalSubsribe OnSuccessfulRevive => onSuccessfulRevive;
    public ISignalSubsribe OnCancelRevive => onCancelRevive;

    /// <summary>The revival of this number was granted without the server's word.</summary>
    public ISignalSubsribe<int> OnReviveInOffline => onReviveInOffline;

    public bool CanRevive => ReviveCount > 0;
    public int ReviveCount => Queue.Count();
    public RevivalDescriptor? CurrentReviveData => Queue.FirstOrDefault();

    /// <summary>The numbers of those revivals; none when what is stored can't be read.</summary>
    public List<int>? RevivalsIds { get; private set; }

    // A damaged record gives no revival away.
    IEnumerable<RevivalDescriptor> Queue => RevivalsIds == null ? [] : (settings.Revivals ?? []).OrderBy(step => step.Number).Skip(usedSteps.Current);

    /// <summary>Offers the next revival. One for an advert is used up when there is no advert to show.</summary>
    public void TryRevive()
    {
        if (CurrentReviveData is { AvailableForAd: true } && !(rpcController.Connected && rewardedVideo.HaveCachedRewardedVideo))
            UseStep();
        if (CurrentReviveData is not { } step)
        {
            OnCancel();
            return;
        }

        uiConfig.RevivePopup.Open(new RevivePopupData
        {
            ReviveData = step,
            SuccessfulReviveEvent = OnSuccess,
            CancelReviveEvent = OnCancel,
            NoEnoughCrystalEvent = OnNotEnoughCurrency,
            OnOfflineRevive = OnOfflineRevive,
        });
    }

    /// <summary>Asks the server for the revival that is offered.</summary>
    public IAsyncResponse<RevivalResponse> Ask(bool forCrystals)
    {
        var request = new RevivalRequest
        {
            RevivalNumber = CurrentReviveData!.Number,
            RevivalForCrystal = forCrystals,
            Chapter = (int)session.ChapterId,
            Mission = session.ChapterMission.Mission.ToInt(),
            Level = session.LevelNumber,
        };
        asked.Current = JsonConvert.SerializeObject(request);
        return rpcController.Rpc.Request(request);
    }

    /// <summary>Asks again for the answer that had not come when the last run ended. A hero who was revived can go on.</summary>
    public void FinishAsking(Action onReady)
    {
        var request = StoredJson.Read<RevivalRequest>(asked.Current);
        if (request == null || session.IsNewGame || !session.IsOfThisAccount)
        {
            onReady();
            return;
        }

        rpcController.RequestUntilAnswered(request).Subscribe(answer =>
        {
            if (answer.IsSuccess && asked.Current != "")
            {
                UseStep();
                StoreRevival();
            }

            asked.Current = "";
            onReady();
        });
    }

    public void Reset()
    {
        asked.Current = "";
        usedSteps.Current = 0;
        StoreOfflineNumbers([]);
    }

    protected override void OnPreinitialize()
    {
        onSuccessfulRevive = new(Lifetime);
        onCancelRevive = new(Lifetime);
        onReviveInOffline = new(Lifetime);
        var node = persistenceController[nameof(SessionReviveController)];
        usedSteps = new(Lifetime, node["CurrentReviveStep"], 0);
        offlineNumbers = new(Lifetime, node["ReviveIdsStr"], "[]");
        asked = new(Lifetime, node["Asked"], "");
        try
        {
            RevivalsIds = JsonConvert.DeserializeObject<List<int>>(offlineNumbers.Current);
        }
        catch (JsonException)
        {
            Log.Write(LogType.Warning, "The stored revivals can't be read: this session has none left.");
        }
    }

    void OnSuccess()
    {
        UseStep();
        onSuccessfulRevive.Fire();
        StoreRevival();
    }

    /// <summary>The battle gives the hero the same health a tick later, but the game may end before that.</summary>
    void StoreRevival()
    {
        asked.Current = "";
        health.Health = health.TotalHealth;
    }

    void OnCancel() => onCancelRevive.Fire();

    void OnNotEnoughCurrency() => uiConfig.BankWindow.Open()?.Lifetime.AddAction(() =>
    {
        if (!Lifetime.IsTerminated)
            TryRevive();
    });

    void OnOfflineRevive()
    {
        var number = CurrentReviveData?.Number ?? 0;
        OnSuccess();
        StoreOfflineNumbers([.. RevivalsIds ?? [], number]);
        onReviveInOffline.Fire(number);

        // The server may have charged for it, or not; the profile tells.
        rpcController.RequestUntilAnswered(new ProfileRequest()).OnSuccess(answer => crystals.Crystal.Current = answer.Character.Inventory.Crystal);
    }

    void UseStep()
    {
        if (CanRevive)
            usedSteps.Current++;
    }

    void StoreOfflineNumbers(List<int> numbers)
    {
        RevivalsIds = numbers;
        offlineNumbers.Current = JsonConvert.SerializeObject(numbers);
    }
}
