using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Platform;

public enum LogType { Error, Assert, Warning, Log, Exception }

/// <summary>What the game says about itself. Works on any thread.</summary>
public static partial class Log
{
    const int All = 31;

    static volatile int allowed = All, traced;

    /// <summary>Text, stack trace and type of each message, on the thread that wrote it.</summary>
    public static event Action<string, string, LogType>? Written;

    public static void Write(LogType type, string text, PlatformObject? about = null)
    {
        if ((allowed & Bit(type)) == 0)
            return;

        Tell(type, text, (traced & Bit(type)) == 0 ? "" : new StackTrace(1, true).ToString(), about);
    }

    /// <summary>An exception that was caught, with the object whose code threw it.</summary>
    public static void Exception(Exception exception, PlatformObject? about = null)
    {
        if ((allowed & Bit(LogType.Exception)) == 0)
            return;

        var causes = exception.InnerException == null ? "" : $"\n{exception.InnerException}";
        Tell(LogType.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.StackTrace + causes, about);
    }

    /// <summary>Messages of all other types reach nobody.</summary>
    public static void Allow(params LogType[] types) => allowed = types.Aggregate(0, (bits, type) => bits | Bit(type));

    /// <summary>Whether messages of the type come with a stack trace; exceptions always do.</summary>
    public static void Traces(LogType type, bool on) => traced = on ? traced | Bit(type) : traced & ~Bit(type);

    internal static void Reset() => (Written, allowed, traced) = (null, All, Bit(LogType.Error) | Bit(LogType.Assert));

    static int Bit(LogType type) => 1 << (int)type;

    static void Tell(LogType type, string text, string trace, PlatformObject? about)
    {
        var output = type is LogType.Log or LogType.Warning ? Console.Out : Console.Error;
        var where = about == null ? "" : $" [{about}]";
        Print(output, $"{type}: {ColourTag().Replace(text, "")}{where}{(trace == "" ? "" : "\n" + trace.TrimEnd())}");
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
        {
            try
            {
                listener(text, trace, type);
            }
            catch (Exception e)
            {
                Print(Console.Error, $"A listener of the log failed: {e}");
            }
        }
    }

    static void Print(TextWriter output, string text)
    {
        try
        {
            output.WriteLine(text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The console was closed, or what it writes goes to a full disk. The game needs neither.
        }
    }

    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColourTag();
}
