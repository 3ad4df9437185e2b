using Platform;

namespace Desktop.Sound;

/// <summary>One voice on its way to the loudspeaker. It plays from the moment it is made.</summary>
interface IOutput : IDisposable
{
    bool IsPaused { set; }

    /// <summary>Called after every frame while it plays.</summary>
    void Follow(Voice voice);
}
