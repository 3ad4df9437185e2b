using Settings.Game;
using Shared.Types.Enums;

namespace Game.Analytics;

/// <summary>The optional parts of the interface that the player's test group has; what the settings don't name is off.</summary>
public sealed class ABTestConfiguration
{
    readonly Dictionary<AbTestOptionalUi, bool> uiSettings = [];

    public ABTestConfiguration(string? abGroup, GameSettings? settings)
    {
        if (settings?.AbTestGroupKeys == null || settings.AbTestOptionalUis == null)
            return;

        foreach (var row in settings.AbTestOptionalUis.Where(row => row.AbTestGroup == abGroup))
            uiSettings[row.UiType] = row.Show;
    }

    public bool this[AbTestOptionalUi ui] => uiSettings.GetValueOrDefault(ui);
}
