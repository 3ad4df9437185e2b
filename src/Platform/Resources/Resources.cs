namespace Platform;

public static class Resources
{
    /// <summary>What comes with the program.</summary>
    public static Assets BuiltIn { get; private set; } = null!;

    /// <summary>Lets go of everything loaded that nobody holds any more.</summary>
    public static Operation UnloadUnused()
    {
        var unload = new Promise<bool>();
        FrameLoop.Post(() =>
        {
            BuiltIn.ForgetUnused();
            unload.Keep(true);
        });
        return unload;
    }

    internal static void Reset() => BuiltIn = new Assets(new FileStore(Folders.Streaming));
}
