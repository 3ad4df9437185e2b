using Platform;

namespace PellucorSDK;

public sealed record LoadImageResponse(string url, Texture texture);

/// <summary>Downloads a picture, once; rejected when none comes.</summary>
public sealed class LoadImageRequest(string url) : Promise<LoadImageResponse>
{
    public void Load()
    {
        // The address comes from a server, and must not lead to a file of this machine.
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            Reject();
            return;
        }

        var call = new WebCall("GET", url) { Timeout = 60 };
        call.Finished += () =>
        {
            if (call.Error == null && call.Picture() is { } texture)
                Resolve(new(url, texture));
            else
                Reject();
        };
        call.Send();
    }
}

/// <summary>Loads a built-in resource; resolved with none when there is no such thing.</summary>
public sealed class ResourceLoadAsyncRequest<T>(string path) : Promise<T?> where T : class
{
    public void Load()
    {
        var load = Resources.BuiltIn.LoadLater<T>(path);
        load.Finished += () => Resolve(load.Result);
    }
}
