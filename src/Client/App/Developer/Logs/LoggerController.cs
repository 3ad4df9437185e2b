using System.Text;
using System.Text.RegularExpressions;
using Game.Utils.Collections;
using Platform;

namespace Game;

/// <summary>Keeps the newest messages of the log, from whichever thread, for the console and the upload. Its queue is the main thread's alone.</summary>
public sealed partial class LoggerController : Controller
{
    public const int MaxMessages = 2048;

    [Inject] readonly ISynchronizationContext mainThread = null!;
    [Inject] readonly ServerAuthorizationModel? authorization = null;

    readonly Buffer<Message> messages = new(MaxMessages);
    Signal<Message> onMessageReceived = null!;
    Thread initThread = null!;

    /// <summary>Fires on the main thread, when the message is in the queue.</summary>
    public ISignalSubsribe<Message> OnMessageReceived => onMessageReceived;

    /// <summary>The oldest first.</summary>
    public IReadOnlyCollection<Message> Messages => messages;

    public string ToStringMessages()
    {
        var text = new StringBuilder(MaxMessages);
        foreach (var message in messages)
            text.AppendLine($"{message}");
        return text.ToString();
    }

    public void SendToDropBox() =>
        Guard.Run(() => DropBoxLogsPublisher.Send(ToStringMessages(), authorization?.CharacterId.Current.ToString() ?? "not-loaded"));

    protected override void OnPreinitialize()
    {
        initThread = Thread.CurrentThread;
        onMessageReceived = new(Lifetime);
        Log.Written += OnWritten;
    }

    protected override void OnDispose() => Log.Written -= OnWritten;

    [GeneratedRegex("<.*?>")]
    private static partial Regex Tags();

    void OnWritten(string text, string trace, LogType type)
    {
        var message = new Message(Tags().Replace(text, ""), trace, type, Clock.Utc.ToLocalTime());
        if (Thread.CurrentThread == initThread)
            Add(message);
        else
            mainThread.Post(_ => Add(message), null);
    }

    void Add(Message message)
    {
        if (Lifetime.IsTerminated)
            return;

        messages.Enqueue(message);
        onMessageReceived.Fire(message);
    }

    /// <param name="Date">Local time.</param>
    public readonly record struct Message(string Text, string StackTrace, LogType Type, DateTime Date)
    {
        public override string ToString() =>
            FormattableString.Invariant($"{Date:HH:mm:ss.fffffff} | {Type} | {Text}")
                + (Type is LogType.Log or LogType.Warning ? "" : StackTrace + Environment.NewLine);
    }
}
