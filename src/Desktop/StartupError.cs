using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>Says why the program can't start where somebody sees it.</summary>
static partial class StartupError
{
    const uint ErrorIcon = 0x10;
    const int ParentProcess = -1;

    public static void Show(string text)
    {
        Console.Error.WriteLine(text);
        if (OperatingSystem.IsWindows() && GetConsoleWindow() == 0)
            MessageBox(0, text, "Tolvane", ErrorIcon);
    }

    /// <summary>The shipped program for Windows has no console of its own, but writes to the one from which it was started.</summary>
    public static void FindConsole()
    {
        if (OperatingSystem.IsWindows())
            AttachConsole(ParentProcess);
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);

    [LibraryImport("kernel32")]
    private static partial nint GetConsoleWindow();

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
