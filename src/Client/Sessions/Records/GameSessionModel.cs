using Game.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;

namespace Game;

/// <summary>The record of the running session. It is the only one, and outlasts a restart.</summary>
public sealed class GameSessionModel : Controller
{
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly PersistenceConverter converter = null!;
    [Inject] readonly GDDescriptions descriptions = null!;

    PersistenceValueSubscriber<GameSession> session = null!;

    /// <summary>To look at. Setting the object that is here already stores nothing.</summary>
    public GameSession Session
    {
        get => session.Current;
        set => session.Current = value;
    }

    /// <summary>Changes the record, and stores it.</summary>
    public void Change(Action<GameSession> change)
    {
        var changed = Session.Clone();
        change(changed);
        Session = changed;
    }

    protected override void OnPreinitialize()
    {
        GameSession.Default.CurrentMissionLevel.Chapter = Chapter.From(descriptions.Chapters.HeadChapterId, ChapterType.Default);
        var node = persistence[nameof(GameSessionModel)][nameof(GameSession)];
        session = new(Lifetime, node, GameSession.Default, converter.CreateConverter(GameSession.Default.Clone));
    }
}
