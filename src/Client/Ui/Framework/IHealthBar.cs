using Platform;

namespace Game.UI;

/// <summary>The bars over the heads in a battle. Their ids count from 1; an id that names no bar is ignored.</summary>
public interface IHealthBar
{
    void ChangeHealth(int id, int count);

    void Destroy(int id);

    void SetVisible(int id, bool show);

    /// <returns>The new bar's id, or -1 when none was made.</returns>
    int CreateLifeBar(Lifetime lifetime, int totalBase, int totalCurrent, int current, Transform target, Camera worldCamera, bool showLines);

    void CustomHealthChange(int id, int current, int total);

    /// <summary>During the lifetime, the hero's bar turns faint whenever it would hide this thing while that flies towards her.</summary>
    void KeepUncovered(Lifetime lifetime, Transform threat);
}
