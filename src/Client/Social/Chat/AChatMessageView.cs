using Game.UI;
using Platform;

namespace Game.Social;

/// <summary>A cell of the chat. The list reuses it for other lines of the same kind.</summary>
public abstract class AChatMessageView : APropertyBindableBehaviour
{
    [Inject] readonly AvatarController avatars = null!;

    public string SenderName => Line.Sender?.Name ?? "";
    public string MemberName => Line.Member?.Name ?? "";
    public string MessageTime => AgeText(Game.ServerTime - Line.Message.Created);

    /// <summary>The line above is of the same kind and by the same sender.</summary>
    public bool ContinuesPrevious { get; private set; }

    protected ChatMessageContainer Line { get; private set; } = null!;

    public static string AgeText(TimeSpan age) => age switch
    {
        { TotalDays: > 1 } => $"{(int)age.TotalDays} {ScriptLocalization.TimePassedDays}",
        { TotalHours: > 1 } => $"{(int)age.TotalHours} {ScriptLocalization.TimePassedHours}",
        { TotalMinutes: > 1 } => $"{(int)age.TotalMinutes} {ScriptLocalization.TimePassedMinutes}",
        _ => ScriptLocalization.TimePassedNow,
    };

    public void Init(ChatMessageContainer line, ChatMessageContainer? older)
    {
        Line = line;
        ContinuesPrevious = older?.ChatMessageKind == line.ChatMessageKind && older.SenderId == line.SenderId;
        MakeBindReadyAndRebindAll();
    }

    protected AvatarFrame AddSenderAvatar(UiRect parent, float size) => parent.AddAvatar(() => avatars.FaceOf(Line.Sender), size);

    protected Label AddAge(UiRect parent, TextStyle style) => parent.AddText(() => MessageTime, style, Alignment.Right).EverySecond();
}
