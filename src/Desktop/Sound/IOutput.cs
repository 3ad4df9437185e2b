using Platform;

namespace Desktop.Sound;

/// <summary>One voice on its way to the loudspeaker. It plays from the moment it is made.</summary>
interface IOutput : IDisposable
{
    /// <summary>The sound library gives each side 0.69 of a sound in the middle, and its master volume can't go above 1.</summary>
    const float Gain = 1.7f;

    bool IsPaused { set; }

    /// <summary>Called after every frame while it plays.</summary>
    void Follow(Voice voice);
}
