namespace Server;

/// <summary>Keeps a folder for one program. The operating system releases it when the program ends, even if it was killed.</summary>
public sealed class FolderLock : IDisposable
{
    /// <summary>What the system answers when another program has the file: Linux, macOS, Windows.</summary>
    static readonly int[] sharingViolations = [11, 35, unchecked((int)0x80070020)];

    readonly FileStream file;

    FolderLock(FileStream file) => this.file = file;

    /// <summary>Null when another program has it. Throws when the folder can't be written.</summary>
    /// <param name="path">A file in the folder that is used for nothing else.</param>
    public static FolderLock? TryTake(string path)
    {
        try
        {
            // Only the owner may open the file: any other user could keep the owner out with it.
            var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
            if (!OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            return new FolderLock(new FileStream(path, options));
        }
        catch (IOException exception) when (IsSharingViolation(exception))
        {
            return null;
        }
    }

    /// <summary>Whether a file could not be opened because of another program that has it open.</summary>
    internal static bool IsSharingViolation(Exception exception) => sharingViolations.Contains(exception.HResult);

    public void Dispose() => file.Dispose();
}
