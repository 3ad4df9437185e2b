namespace Files;

static class WholeFile
{
    /// <summary>
    /// Writes a file so that it is there whole or not at all, whenever the program is stopped: into a temporary file that then takes its place. Only its
    /// owner can read it, since it may hold a secret: the device's id, for example, opens the account.
    /// </summary>
    /// <param name="previous">Where the file goes that was there before; by default it is deleted.</param>
    public static void Write(string path, byte[] data, string? previous = null)
    {
        var temporary = $"{path}.new";

        // Left by a write that was refused, and perhaps still held.
        if (File.Exists(temporary))
            FileRetry.Run(() => File.Delete(temporary));

        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream(temporary, options))
        {
            file.Write(data);
            file.Flush(flushToDisk: true);
        }

        FileRetry.Run(() =>
        {
            // Replacing links the old file to its new name before the new one takes its place, so that there is one at any moment.
            if (previous != null && File.Exists(path))
                File.Replace(temporary, path, previous, ignoreMetadataErrors: true);
            else
                File.Move(temporary, path, overwrite: true);
        });
    }
}
