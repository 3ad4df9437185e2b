using Platform;

namespace Game;

/// <summary>Rates the device, and keeps the level of graphics that the player has chosen; at first it is the device's own.</summary>
public sealed class QualityController : Controller
{
    [Inject] readonly PersistenceController persistenceController = null!;
    [Inject] readonly FrameRateController frameRateController = null!;

    Signal onChange = null!;
    Persistence persistence = null!;
    QualityLevel level;

    public ISignalSubsribe OnChange => onChange;
    public QualityLevel DeviceLevel { get; private set; }

    public QualityLevel Level
    {
        get => level;
        set
        {
            if (level == value)
                return;

            Apply(value);
            onChange.Fire();
        }
    }

    /// <summary>Every graphics card that can run the game can draw the shadows of each level.</summary>
    public QualityLevel ShadowLevel => Level;

    public float RenderTextureScale => DeviceLevel switch { QualityLevel.High => 1, QualityLevel.Medium => 0.9f, _ => 0.7f };

    public static QualityLevel GetMemoryLevel(DeviceKind device, int megabytes) =>
        device != DeviceKind.Android || megabytes >= 4000 ? QualityLevel.High
        : megabytes > 3200 ? QualityLevel.Medium
        : QualityLevel.Low;

    protected override void OnPreinitialize()
    {
        onChange = new(Lifetime);
        DeviceLevel = GetMemoryLevel(Device.Kind, Device.MemoryMegabytes);
        persistence = persistenceController[nameof(QualityController)];

        // Memory tells nothing about a machine without a graphics card. There, the window has lowered Screen.Quality by now.
        persistence.SetDefaultValue(Math.Min((int)DeviceLevel, Screen.Quality));
        Apply(Enum.IsDefined((QualityLevel)persistence.IntValue) ? (QualityLevel)persistence.IntValue : DeviceLevel);
    }

    protected override void OnInitialize()
    {
        if (frameRateController.DefaultFrameRateLevel != FrameRateLevel.Undefined)
            return;

        Log.Write(LogType.Log, $"QualityController.ApplyFrameRate setting framerate according to {DeviceLevel}");
        frameRateController.DefaultFrameRateLevel = DeviceLevel == QualityLevel.Low ? FrameRateLevel.Framerate30 : FrameRateLevel.Framerate60;
    }

    void Apply(QualityLevel value)
    {
        level = value;
        persistence.IntValue = Screen.Quality = (int)value;
    }
}
