using System.Security.Cryptography;
using System.Text;
using Game;
using Newtonsoft.Json;
using Platform;

namespace PellucorSDK;

/// <summary>Answers in place of the native library. Nothing leaves the machine: events end in <see cref="Services.Calls"/>.</summary>
public sealed class NativeStandIn
{
    /// <summary>The name under which events and purchases are listed.</summary>
    public const string Service = "Pellucor";

    readonly HashSet<string> validatedOrders = [];
    bool isInitialized;

    /// <summary>Not the device's own id, which is the key to its account.</summary>
    static string DeviceId => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Service + Device.Id)))[..32];

    public object? Answer(string method, object?[] arguments)
    {
        switch (method)
        {
            case MethodNames.isInitialized: return isInitialized;
            case MethodNames.GetDeviceId or MethodNames.GetInstallUID: return DeviceId;
            case MethodNames.GetDeviceInfo: return JsonConvert.SerializeObject(new DeviceInfo { DeviceId = DeviceId, Locale = Terms.Code });
            case MethodNames.InitSDK: FrameLoop.Post(Start); break;
            case MethodNames.ValidatePurchase: Validate(Pellucor.OrderIdOf((string?)arguments[0])!); break;
            case MethodNames.ShowFAQ or MethodNames.ShowCreateTicket: Device.Open(SettingsHelper.SupportLink); break;
            case MethodNames.SendEvent: Services.Note(Service, $"{arguments[0]}: {string.Join(", ", arguments[1..].SelectMany(Entries))}"); break;
            case MethodNames.Purchase or MethodNames.SetAbInfo: Services.Note(Service, $"{method}: {string.Join(", ", arguments)}"); break;
        }

        return null;
    }

    static string[] Entries(object? map) => ((string?)map ?? "").Split(CustomParams.Separator, StringSplitOptions.RemoveEmptyEntries);

    void Start()
    {
        isInitialized = true;
        Scene.Find(nameof(Pellucor))?.Send(nameof(Pellucor.receiveInitialize), bool.TrueString);
    }

    void Validate(string orderId)
    {
        var status = validatedOrders.Add(orderId) ? ValidatePurchaseStatus.Valid : ValidatePurchaseStatus.ValidAlreadySent;
        NativeClass.Report(nameof(Pellucor), nameof(Pellucor.receivePurchaseValidationStatus), $"{orderId}\n{(int)status}");
    }
}
