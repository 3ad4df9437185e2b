using System.Numerics;

namespace Platform;

/// <summary>The machine that the game runs on.</summary>
public static class Device
{
    const string IdKey = "device-id";

    /// <summary>The kind of device that the program passes for; set at the start.</summary>
    public static DeviceKind Kind => FrameLoop.Options.Device;

    public static string Name => Environment.MachineName;

    /// <summary>The game's own version.</summary>
    public static string Version { get; } = typeof(Device).Assembly.GetName().Version!.ToString(3);

    /// <summary>Random, made once for each installation.</summary>
    public static string Id
    {
        get
        {
            if (Preferences.Own.Has(IdKey))
                return Preferences.Own.GetText(IdKey);

            var id = Guid.NewGuid().ToString("N");
            Preferences.Own.Set(IdKey, id);
            Preferences.Own.Save();
            return id;
        }
    }

    public static string GraphicsVendor => FrameLoop.Host.GraphicsVendor;
    public static string GraphicsName => FrameLoop.Host.GraphicsName;

    /// <summary>What was copied last.</summary>
    public static string Clipboard { get => FrameLoop.Host.Clipboard; set => FrameLoop.Host.Clipboard = value; }

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Set at the start, since the program is built the same way for everybody.</summary>
    public static bool DebugBuild => FrameLoop.Options.DebugBuild;

    /// <summary>Always zero, since this machine does not turn.</summary>
    public static Vector3 RotationRate => Vector3.Zero;

    /// <summary>Shows a web page or begins a mail; no other address is opened.</summary>
    public static void Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var target) && target.Scheme is "http" or "https" or "mailto")
            FrameLoop.Host.Open(target);
        else
            Log.Write(LogType.Warning, $"The address \"{address}\" is not opened: it is neither a web page nor a mail address.");
    }
}
