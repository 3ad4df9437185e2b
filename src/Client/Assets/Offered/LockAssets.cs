namespace Game;

/// <summary>Offered to authors: a list of assets that authors have locked, each with the reason.</summary>
public sealed class LockAssets
{
    public List<Asset> Assets { get; init; } = [];

    public Asset? Find(string guid) => Assets.Find(asset => asset.Guid == guid);

    /// <summary>An asset is listed once: a second call only changes the reason.</summary>
    public void Add(string guid, string comment = "")
    {
        Remove(guid);
        Assets.Add(new(guid, comment));
    }

    public void Remove(string guid) => Assets.RemoveAll(asset => asset.Guid == guid);

    public sealed record Asset(string Guid, string Comment);
}
