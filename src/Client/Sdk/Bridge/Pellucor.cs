using Platform;

namespace PellucorSDK;

public enum AndroidStore { NotSpecified = 0, GooglePlay = 1, AmazonAppStore = 2 }

public delegate void OnInitialized(bool success);

/// <summary>
/// The bridge to the native library of the maker's back-end SDK. Calls go out by method name; answers come back as messages to the scene
/// object "Pellucor", whose component this is. A call before the bridge is opened is logged and dropped.
/// </summary>
public sealed partial class Pellucor : Component
{
    public const string SDKVersion = "2.3.0";
    public const string AndroidClassPath = "com.drenlo.pellucor.engine.PellucorBridge";

    const string SendingAnEvent = "sending an event";

    static NativeClass? native;
    static Pellucor? instance;
    static AndroidStore androidStore = AndroidStore.GooglePlay;
    static bool isInitedFAQ;

    /// <summary>Raised each time that the library reports on its start.</summary>
    public static event OnInitialized? Initialize;

    public static bool IsInitialized => NativeOrTemporary.Call<bool>(MethodNames.isInitialized);
    public static bool LogEnable { set => NativeOrTemporary.Call(MethodNames.SetLogEnable, value); }
    public static string? InstallUID => native?.Call<string>(MethodNames.GetInstallUID);

    public static string? GameUserId { set => Opened(nameof(GameUserId), SendingAnEvent)?.Call(MethodNames.SetGameUserId, value); }
    public static string? FacebookId { set => Opened(nameof(FacebookId), "set facebook id")?.Call(MethodNames.SetFacebookId, value); }
    public static string? FacebookToken { set => Opened(nameof(FacebookToken), "set facebook token")?.Call(MethodNames.SetFacebookToken, value); }
    public static string? LanguageInGame { set => Opened(nameof(LanguageInGame), "set language in game")?.Call(MethodNames.SetLanguageInGame, value); }
    public static string? TrackerId { set => Opened(nameof(TrackerId), SendingAnEvent)?.Call(MethodNames.SetTrackerId, value); }
    public static string? PushToken { set => Opened(nameof(PushToken), SendingAnEvent)?.Call(MethodNames.SetPushToken, value); }
    public static string? Referrer { set => Opened(nameof(Referrer), SendingAnEvent)?.Call(MethodNames.SetReferrer, value); }

    /// <summary>Can be chosen only before the bridge is opened.</summary>
    public static AndroidStore Store
    {
        set
        {
            if (native == null)
                androidStore = value;
            else
                LogError(nameof(Store), "The library is already initialized.");
        }
    }

    /// <summary>None when the library doesn't tell.</summary>
    public static DeviceInfo? DeviceInfo
    {
        get
        {
            try
            {
                return DeviceInfo.Deserialize((native ?? throw new InvalidOperationException()).Call<string>(MethodNames.GetDeviceInfo));
            }
            catch (Exception)
            {
                Log.Write(LogType.Log, "Error get deviceInfo");
                return null;
            }
        }
    }

    static NativeClass NativeOrTemporary => native ?? new NativeClass(AndroidClassPath);

    public static string GetVersion() => SDKVersion;

    /// <summary>Android, as the SDK and the account service number it; the game's server counts from 0.</summary>
    public static byte GetPlatformId() => 1;

    public static Pellucor GetInstance() => instance.Live() ?? new SceneObject(nameof(Pellucor)).Add<Pellucor>();

    /// <summary>Starts the library, which answers through <see cref="Initialize"/> in a later frame.</summary>
    public static void InitSDK() => Bind().Call(MethodNames.InitSDK);

    public static void AppOpen(string appId, string? gameUserId = null) =>
        Bind().Call(MethodNames.AppOpen, appId, gameUserId, $"{Device.GraphicsVendor} {Device.GraphicsName}", (int)androidStore);

    /// <summary>A build that is not for production reports under an id of its own.</summary>
    public static void AppOpenWithSettings(string? gameUserId = null)
    {
        var settings = OrvellSettings.Instance;
        var id = settings.StringApplicationId;
        AppOpen(settings.IsProduction || id.EndsWith("QA", StringComparison.Ordinal) ? id : id + "QA", gameUserId);
    }

    public static void SetAbInfo(int ab, int abGroup) => Opened(nameof(SetAbInfo), SendingAnEvent)?.Call(MethodNames.SetAbInfo, ab, abGroup);
    public static void SetOrvellId(long id) => Opened(nameof(SetOrvellId), SendingAnEvent)?.Call(MethodNames.SetOrvellId, id);

    public static void Purchase(double price, string currency, string productId, string? transactionId, string? triggerId, string? triggerSourceId) =>
        Opened(nameof(Purchase), SendingAnEvent)?.Call(MethodNames.Purchase, price, currency, productId, transactionId ?? "", triggerId, triggerSourceId);

    public static void SendEvent(string eventName, CustomParams? parameters = null) => Opened(nameof(SendEvent), SendingAnEvent)
        ?.Call(MethodNames.SendEvent, eventName, parameters?.DoubleMap, parameters?.LongMap, parameters?.StringMap);

    public static void LevelAttempt(LevelAttemptInfo info) => SendEvent("EventsLevelAttempts", info.toCustomParams());
    public static void ProductMovement(ProductMovementInfo info) => SendEvent("EventsProductMovement", info.toCustomParams());

    public static void InitFAQ()
    {
        if (Opened(nameof(InitFAQ), "init support") is not { } library)
            return;

        isInitedFAQ = true;
        library.Call(MethodNames.InitSupport);
    }

    public static void ShowFAQ()
    {
        if (HasSupport())
            Opened(nameof(ShowFAQ), "show FAQ")?.Call(MethodNames.ShowFAQ);
    }

    public static void ShowCreateTicket()
    {
        if (HasSupport())
            Opened(nameof(ShowCreateTicket), "show Create Ticket page")?.Call(MethodNames.ShowCreateTicket);
    }

    /// <summary>A message from the library. A text that is no boolean counts as a failure.</summary>
    public void receiveInitialize(string text)
    {
        try
        {
            Initialize?.Invoke(bool.TryParse(text, out var success) && success);
        }
        catch (Exception e)
        {
            Log.Write(LogType.Log, $"[Pellucor][{nameof(receiveInitialize)}] Error:{e.Message}");
        }
    }

    internal static void Reset()
    {
        native = null;
        instance = null;
        androidStore = AndroidStore.GooglePlay;
        isInitedFAQ = false;
        Initialize = null;
        callbacks.Clear();
    }

    protected override void OnWake()
    {
        if (instance.Live() != null)
        {
            Log.Write(LogType.Warning, "[Pellucor] There is such an object already; this one is destroyed.");
            Scene.Destroy(Object);
            return;
        }

        instance = this;
        Object.Survive();
    }

    static NativeClass Bind()
    {
        GetInstance();
        return native = new NativeClass(AndroidClassPath);
    }

    /// <summary>The library; or none, and a line in the log.</summary>
    static NativeClass? Opened(string tag, string attempt)
    {
        if (native == null)
            LogError(tag, $"before {attempt}, you need to call the method \"AppOpen\"");
        return native;
    }

    static bool HasSupport()
    {
        if (!isInitedFAQ)
            LogError(nameof(ShowFAQ), "before show FAQ, you need to call the method \"InitFAQ\"");
        return isInitedFAQ;
    }

    static void LogError(string tag, string text) => Log.Write(LogType.Log, $"[Pellucor][{tag}] Error: {text}");
}
