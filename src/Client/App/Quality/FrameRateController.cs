using Platform;

namespace Game;

/// <summary>The numbers are frames a second; without one the display sets the pace.</summary>
public enum FrameRateLevel { Undefined = -1, Framerate30 = 30, Framerate60 = 60, Framerate120 = 120 }

/// <summary>The frame rate that the player has chosen, unless a screen asks for another one while it is open.</summary>
public sealed class FrameRateController : Controller
{
    [Inject] readonly PersistenceController persistenceController = null!;
    [Inject] readonly Events events = null!;

    Persistence persistence = null!;
    FrameRateLevel? temporary;

    /// <summary>While a temporary rate lasts, a new one is only stored.</summary>
    public FrameRateLevel DefaultFrameRateLevel
    {
        get => (FrameRateLevel)persistence.IntValue;
        set
        {
            Trace($"DefaultFrameRateLevel {value}");
            persistence.IntValue = (int)value;
            if (temporary == null)
                SetFrameRate();
        }
    }

    public void SetTempFrameRate(FrameRateLevel level, Lifetime lifetime)
    {
        if (lifetime.IsTerminated)
            return;

        Trace($"SetTempFrameRate {level}");
        temporary = level;
        SetFrameRate();
        lifetime.DefineNested().Lifetime.AddAction(RestoreFrameRate);
    }

    public void RestoreFrameRate()
    {
        if (temporary == null)
            return;

        Trace(nameof(RestoreFrameRate));
        temporary = null;
        SetFrameRate();
    }

    protected override void OnPreinitialize()
    {
        Trace(nameof(OnPreinitialize));
        persistence = persistenceController[nameof(FrameRateController)];
        persistence.SetDefaultValue((int)FrameRateLevel.Undefined);
        SetFrameRate();
    }

    protected override void OnInitialize()
    {
        events.OnPause.Subscribe(Lifetime, isPaused => Reapply($"OnPause {isPaused}", isBack: !isPaused));
        events.OnFocus.Subscribe(Lifetime, hasFocus => Reapply($"OnFocus {hasFocus}", isBack: hasFocus));
    }

    static void Trace(string text) => Log.Write(LogType.Log, $"{nameof(FrameRateController)}.{text}");

    void Reapply(string reason, bool isBack)
    {
        Trace(reason);
        if (isBack)
            SetFrameRate();
    }

    void SetFrameRate()
    {
        var level = temporary ?? DefaultFrameRateLevel;
        Trace($"SetFrameRate {level}");
        Screen.FrameRate = (int)level;
    }
}
