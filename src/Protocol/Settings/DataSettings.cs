namespace Settings.Core;

public class DataSettings
{
    public Version Version { get; set; } = new(0, 0);
}

public abstract class DataEntity
{
    public int Id { get; set; }

    public override string ToString() => $"{GetType().Name}/{Id}";
}

public abstract class NamedEntity : DataEntity
{
    /// <summary>For those who author the settings; the game doesn't read it.</summary>
    public string? Name { get; set; }
}
