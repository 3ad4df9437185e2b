using Game;
using Platform;
using Server;

namespace Desktop;

/// <summary>The folder of the saved game, which one game has to itself.</summary>
sealed class GameFolder : IDisposable
{
    readonly string path;
    FolderLock? held;
    readonly Func<string>? obstacle;

    public GameFolder(Options options)
    {
        path = Folders.PersistentOf(options);
        try
        {
            Folders.Prepare(options);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            obstacle = () => string.Format(ScriptLocalization.NoFolder_Text, path);
            return;
        }

        try
        {
            // On Windows, a backup may have the file for a moment.
            var patience = TimeSpan.FromSeconds(OperatingSystem.IsWindows() ? 1 : 0);
            if (!SpinWait.SpinUntil(() => (held = FolderLock.TryTake(Path.Combine(path, "lock"))) != null, patience))
                obstacle = () => ScriptLocalization.AlreadyOpen_Text;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The server will not be able to write either, and has a popup for it from which the game can go on.
        }
    }

    public bool CanBePlayed => obstacle == null;

    /// <summary>Says why not, in the window too: nobody sees the console of a program that was started from a menu.</summary>
    public void Refuse(Launch launch, Window window)
    {
        DirectoryInfo elsewhere;
        try
        {
            elsewhere = Directory.CreateTempSubdirectory("tolvane-");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Terminal.PrintError($"The game can't begin: it can't use its folder {path}, nor write to {Path.GetTempPath()}.");
            return;
        }

        try
        {
            // It holds the player's language.
            var preferences = Path.Combine(path, "preferences.json");
            if (File.Exists(preferences))
                File.Copy(preferences, Path.Combine(elsewhere.FullName, "preferences.json"));

            FrameLoop.Start(launch.Options with { DataFolder = elsewhere.FullName }, window);
            GameClient.Register();
            TimedExit.Schedule(launch);
            Console.Error.WriteLine(obstacle!());
            ServicePopupComponent.Inform(obstacle(), FrameLoop.Quit);
            FrameLoop.Run();
        }
        finally
        {
            // Where another program still has a file of it, the folder stays, and the game ends all the same.
            Guard.Run(() => elsewhere.Delete(recursive: true));
        }
    }

    public void Dispose() => held?.Dispose();
}
