using Settings.Core;

namespace Settings.Game.Entity.Base;

/// <summary>A row of the settings; others refer to it by its id.</summary>
public abstract class GameSettingsEntity : NamedEntity
{
    public string? Description { get; set; }
}
