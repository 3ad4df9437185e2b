using Platform;

namespace PellucorSDK;

/// <summary>Downloads each icon once. One that failed is downloaded again when it is next asked for.</summary>
public sealed class IconsManager : Component
{
    readonly Dictionary<string, LoadImageRequest> requests = [];

    public static IconsManager Instance => OrvellIdComponent.GetOrAdd<IconsManager>();

    public IPromise<LoadImageResponse> LoadIcon(string url)
    {
        if (requests.TryGetValue(url, out var known))
            return known;

        var request = requests[url] = new(url);
        request.Rejected(() => requests.Remove(url));
        request.Load();
        return request;
    }
}
