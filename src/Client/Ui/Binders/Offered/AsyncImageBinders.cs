using Platform;

namespace Game.UI;

/// <summary>Offered to templates: shows a picture from the web. The first that arrives stays; after a failure the next bind tries again.</summary>
public sealed class URLToImageBinder : AElementBinder<Image, string?>
{
    const float FadeSeconds = 0.3f;
    const int TimeoutSeconds = 30;

    WebCall? download;

    /// <summary>Shown while the download runs.</summary>
    public SceneObject? Spinner { get; init; }

    /// <summary>The image is clear until it has its picture, and then fades in.</summary>
    public bool TransparentOnNull { get; init; }

    bool HasPicture => Element.Sprite.Live()?.Texture != null;

    protected override void Resolve()
    {
        base.Resolve();
        if (TransparentOnNull && !HasPicture)
            Element.FadeAlpha(0, 0);
    }

    protected override void Show(string? value)
    {
        if (string.IsNullOrEmpty(value) || HasPicture || download != null)
            return;

        if (Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
            StartRoutine(Download(value));
        else
            Log.Write(LogType.Warning, $"URLToImageBinder: \"{value}\" is no web address", this);
    }

    protected override void OnDisabled()
    {
        StopRoutines();
        download?.Stop();
        EndDownload();
        base.OnDisabled();
    }

    IEnumerator<Wait> Download(string address)
    {
        var call = download = new WebCall("GET", address) { Timeout = TimeoutSeconds };
        Spinner.Live()?.Active = true;
        call.Send();
        yield return Wait.For(call);

        EndDownload();
        if (call.Error != null || call.Picture() is not { } picture)
        {
            Log.Write(LogType.Warning, $"URLToImageBinder: {address} gave no picture: {call.Error ?? "it can't be decoded"}", this);
            yield break;
        }

        Element.Sprite = new Sprite(picture);
        if (TransparentOnNull)
            Element.FadeAlpha(1, FadeSeconds);
    }

    void EndDownload()
    {
        download = null;
        Spinner.Live()?.Active = false;
    }
}

/// <summary>Offered to templates: shows a player's portrait, at once or when it has loaded.</summary>
public sealed class AvatarToImageBinder : AElementBinder<Image, AsyncAvatar>
{
    Lifetime.Definition? waiting;

    protected override void Show(AsyncAvatar value)
    {
        // A recycled row must not get the face of the player whom it showed before.
        waiting?.Terminate();
        if (value.IsReady)
        {
            Element.Sprite = value.Sprite;
            return;
        }

        var wait = waiting = Lifetime.Eternal.DefineNested();
        value.OnLoad.Subscribe(wait.Lifetime, sprite =>
        {
            Element.Sprite = sprite;
            wait.Terminate();
        });
    }

    protected override void OnDestroyed() => waiting?.Terminate();
}
