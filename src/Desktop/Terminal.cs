using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>
/// What the program says without a window, before it ends. For Windows it is shipped without a console of its own. It borrows the console from which
/// it was started, but never while the game runs: closing a console ends all programs that have it.
/// </summary>
static partial class Terminal
{
    const uint ErrorIcon = 0x10;
    const int ParentProcess = -1;

    public static void Print(string text)
    {
        FindConsole();
        Console.WriteLine(text);
    }

    /// <summary>Started from a menu, a program for Windows has no console at all, and shows a box.</summary>
    public static void PrintError(string text)
    {
        FindConsole();
        Console.Error.WriteLine(text);
        if (OperatingSystem.IsWindows() && GetConsoleWindow() == 0)
            MessageBox(0, text, "Tolvane", ErrorIcon);
    }

    static void FindConsole()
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
