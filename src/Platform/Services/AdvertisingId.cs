namespace Platform;

/// <summary>The number by which advertisers know a phone. This machine has none.</summary>
public static class AdvertisingId
{
    /// <summary>Fails in a later frame with "not supported".</summary>
    public static Operation<string> Ask()
    {
        Services.Note("Advertising id", "ask");
        var asking = new Promise<string>();
        FrameLoop.Post(() => asking.Break("not supported"));
        return asking;
    }
}
