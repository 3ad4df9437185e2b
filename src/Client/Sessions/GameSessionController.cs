namespace Game.Sessions;

/// <summary>The running play session.</summary>
public sealed class GameSessionController : Controller
{
    /// <summary>No session is running.</summary>
    public bool IsNewGame => true;
}
