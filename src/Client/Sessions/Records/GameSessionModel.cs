using Game.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;

namespace Game;

/// <summary>Carries the position of the running session across a restart.</summary>
public sealed class GameSessionModel : Controller
{
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly PersistenceConverter converter = null!;
    [Inject] readonly GDDescriptions descriptions = null!;

    PersistenceValueSubscriber<GameSession> session = null!;

    /// <summary>Setting the object that is here already stores nothing: change a clone and set that.</summary>
    public GameSession Session
    {
        get => session.Current;
        set => session.Current = value;
    }

    protected override void OnPreinitialize()
    {
        GameSession.Default.CurrentMissionLevel.Chapter = Chapter.From(descriptions.Chapters.HeadChapterId, ChapterType.Default);
        var node = persistence[nameof(GameSessionModel)][nameof(GameSession)];
        session = new(Lifetime, node, GameSession.Default, converter.CreateConverter(GameSession.Default.Clone));
    }
}
