using Platform;

namespace Game;

/// <summary>The paths of all assets that references name.</summary>
public sealed class ResourceReferenceData
{
    Dictionary<string, string>? paths;

    public Reference[] References { get; set; } = [];

    /// <summary>The table that comes with the game; none while there is none.</summary>
    public static ResourceReferenceData? LoadData() => Resources.BuiltIn.Load<ResourceReferenceData>("ResourceReferences");

    /// <summary>None for an unknown id. Of several entries with one id the last counts. A template that is built in code has its path as its id.</summary>
    public static string? GetPath(string guid)
    {
        if (Templates.IsRegistered(guid))
            return guid;
        if (LoadData() is not { } data)
            return null;

        if (data.paths == null)
        {
            data.paths = [];
            foreach (var reference in data.References)
                data.paths[reference.Guid] = reference.Path;
        }

        return data.paths.GetValueOrDefault(guid);
    }

    public sealed record Reference(string Guid, string Path);
}
