using Game.Controllers.States;
using Platform;

namespace Game.Sessions;

/// <summary>Resumes a session that was running when the program ended, or has its result paid.</summary>
public sealed class GameSessionRestoreController : Controller
{
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly IStateManager stateManager = null!;

    /// <summary>Whether there is a session to offer. Asking ends one that can't go on, so that its result is delivered.</summary>
    public bool CanRestoreProgress()
    {
        if (session.IsNewGame)
            return false;

        var bossWasKilled = session.GetGameSession().BossWasKilled;
        Log.Write(LogType.Log, $"GameSessionRestoreController.CanRestoreProgress boss was killed {bossWasKilled}");
        if (session.CanRestore && session.ValidateAndFix() && !bossWasKilled)
            return true;

        KillSession();
        return false;
    }

    public void RestoreSession()
    {
        campaign.SetSelectedMission(session.ChapterMission.Chapter, session.ChapterMission.Mission.Id);
        session.PrepareRestore();
        stateManager.SetState(GameState.Play, usePreloader: true);
    }

    public void KillSession() => session.KillSession(GameTerminatingType.FromRestore);
}
