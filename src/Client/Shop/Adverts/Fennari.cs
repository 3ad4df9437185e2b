using Newtonsoft.Json;
using Platform;

namespace FennariSDK;

public enum AdError { ErrorNone = 0, ErrorNoAds = 1, ErrorNoFreeDiskSpace = 2, ErrorNoConnectionToServer = 3, InternalError = 4 }

public sealed record MotivatedRewardInfo(string RewardId, string AppName, int AmountOfReward);

/// <summary>
/// The bridge to a native library of rewarded videos. Calls go out by the names of its methods; it answers with messages to the scene object
/// "Fennari", which become the events here. Errors are logged and swallowed.
/// </summary>
public sealed class Fennari : Component
{
    public const string AndroidClassPath = "com.fennari.sdk.FennariBridge";

    const string InitializeMethod = "initialize", CacheVideoMethod = "cacheVideo", IsReadyVideoMethod = "isReadyVideo", ShowVideoMethod = "showVideo",
        SetAppUserId = "setAppUserId", RequestMotivatedRewardsMethod = "requestMotivatedRewards", RemoveMotivatedRewardsMethod = "removeMotivatedRewards",
        PurchaseMethod = "eventPurchase", SetLogEnableMethod = "setLogEnable";

    static NativeClass? library;
    static Fennari? instance;

    /// <summary>The events of adverts, each with the advert's placement.</summary>
    public static event Action<string>? VideoDidCache, VideoWindowWillDisplay, VideoWindowDidDisplay, VideoDidDismiss, VideoWindowWillClose,
        VideoWindowDidClose, VideoPostViewDidClick, VideoReceiveReward;

    public static event Action<string, AdError>? VideoDidFailToLoad;

    /// <summary>The handler answers whether it has taken the rewards; then the library forgets them.</summary>
    public static event Func<MotivatedRewardInfo[], bool>? ReceiveMotivatedRewards;

    public static event Action<AdError>? FailedRequestMotivatedRewards;

    public static string AppUserId { set => Library(nameof(AppUserId))?.Call(SetAppUserId, value); }

    /// <summary>Works before <see cref="Initialize"/> as well.</summary>
    public static bool LogEnable { set => (library ?? new NativeClass(AndroidClassPath)).Call(SetLogEnableMethod, value); }

    public static Fennari GetInstance() => instance.Live() ?? new SceneObject(nameof(Fennari)).Add<Fennari>();

    public static void Initialize(string applicationId)
    {
        GetInstance();
        library = new NativeClass(AndroidClassPath);
        library.Call(InitializeMethod, applicationId);
    }

    public static void CacheVideo(string placement) => Library(nameof(CacheVideo))?.Call(CacheVideoMethod, placement);
    public static bool IsReadyVideo(string placement) => Library(nameof(IsReadyVideo))?.Call<bool>(IsReadyVideoMethod, placement) ?? false;
    public static void ShowVideo(string placement) => Library(nameof(ShowVideo))?.Call(ShowVideoMethod, placement);
    public static void RequestMotivatedRewards() => Library(nameof(RequestMotivatedRewards))?.Call(RequestMotivatedRewardsMethod);

    public static void RemoveMotivatedRewards(string?[]? rewardIds)
    {
        var ids = string.Join('\n', (rewardIds ?? []).Where(id => !string.IsNullOrEmpty(id)));
        if (Library(nameof(RemoveMotivatedRewards)) is { } native && ids != "")
            native.Call(RemoveMotivatedRewardsMethod, ids);
    }

    public static void PurchaseEvent(Purchase? purchase) => Guarded(nameof(PurchaseEvent), () =>
    {
        if (purchase == null)
            return "product is null!";
        if (string.IsNullOrEmpty(purchase.Receipt))
            return "receipt is null!";

        var signed = JsonConvert.DeserializeObject<GetJson>(JsonConvert.DeserializeObject<ReceiptAndroid>(purchase.Receipt)!.Payload)!;
        PurchaseEventAndroid((double)purchase.Product.Price, purchase.Product.Currency, signed.json, signed.signature);
        return null;
    });

    public static void PurchaseEventAndroid(double price, string currency, string? receipt, string? signature) => Guarded(nameof(PurchaseEventAndroid), () =>
    {
        if (string.IsNullOrEmpty(receipt))
            return "receipt is null or empty";
        if (string.IsNullOrEmpty(signature))
            return "signature is null or empty";
        if (string.IsNullOrEmpty(JsonConvert.DeserializeObject<OrderId>(receipt)?.orderId))
            return "Can't parse receipt!";

        Library("Purchase")?.Call(PurchaseMethod, price, currency, receipt, signature);
        return null;
    });

    /// <summary>Puts the platform's stand-in in the place of the library, for a new program.</summary>
    public static void InstallStandIn()
    {
        library = null;
        instance = null;
        new Adverts(nameof(Fennari)).StandInFor(AndroidClassPath, nameof(Fennari));
    }

    protected override void OnWake()
    {
        if (instance.Live() != null)
        {
            Log.Write(LogType.Warning, "[Fennari] The object is duplicated.");
            Scene.Destroy(Object);
            return;
        }

        instance = this;
        Object.Survive();
    }

    static NativeClass? Library(string operation)
    {
        if (library == null)
            Log.Write(LogType.Log, $"[Fennari][{operation}] Error: First you need to call the method \"Initialize\"");
        return library;
    }

    /// <param name="action">Gives what is wrong, or none.</param>
    static void Guarded(string operation, Func<string?> action)
    {
        try
        {
            if (action() is { } error)
                Log.Write(LogType.Log, $"[Fennari][{operation}] Error: {error}");
        }
        catch (Exception)
        {
            Log.Write(LogType.Log, $"[Fennari][{operation}] Error!");
        }
    }

    static MotivatedRewardInfo ParseReward(string line) =>
        line.Split("&arg=") is [var id, var app, var amount] ? new(id, app, int.Parse(amount)) : throw new FormatException("A reward has three parts.");

    // The library's messages, which find these methods by name.
    void videoDidCacheEvent(string placement) => VideoDidCache?.Invoke(placement);
    void videoWindowWillDisplayEvent(string placement) => VideoWindowWillDisplay?.Invoke(placement);
    void videoWindowDidDisplayEvent(string placement) => VideoWindowDidDisplay?.Invoke(placement);
    void videoDidDismissEvent(string placement) => VideoDidDismiss?.Invoke(placement);
    void videoWindowWillCloseEvent(string placement) => VideoWindowWillClose?.Invoke(placement);
    void videoWindowDidCloseEvent(string placement) => VideoWindowDidClose?.Invoke(placement);
    void videoPostViewDidClickEvent(string placement) => VideoPostViewDidClick?.Invoke(placement);
    void videoReceiveRewardEvent(string placement) => VideoReceiveReward?.Invoke(placement);

    void videoDidFailToLoadEvent(string text)
    {
        if (text.Split('\n') is [var placement, var code] && int.TryParse(code, out var error))
            VideoDidFailToLoad?.Invoke(placement, (AdError)error);
    }

    void failedRequestMotivatedRewardsEvent(string code)
    {
        if (int.TryParse(code, out var error))
            FailedRequestMotivatedRewards?.Invoke((AdError)error);
    }

    void receiveMotivatedRewardsEvent(string text)
    {
        if (ReceiveMotivatedRewards == null)
            return;

        try
        {
            var rewards = Array.ConvertAll(text.Split('\n', StringSplitOptions.RemoveEmptyEntries), ParseReward);
            if (ReceiveMotivatedRewards(rewards))
                RemoveMotivatedRewards([.. rewards.Select(reward => reward.RewardId)]);
        }
        catch (Exception)
        {
            FailedRequestMotivatedRewards?.Invoke(AdError.InternalError);
        }
    }

    // The layers of a store's receipt, named as its keys are.
    sealed record ReceiptAndroid(string Payload);
    sealed record GetJson(string? json, string? signature);
    sealed record OrderId(string? orderId);
}
