namespace Game.UI.Views;

/// <summary>Tells of the account's new levels that the result of the session hasn't told of when it closes.</summary>
public sealed class ShowNewLevels : LobbyStep
{
    [Inject] readonly ShowSessionResult sessionResult = null!;
    [Inject] readonly NewLevelsController newLevels = null!;

    protected override void Show()
    {
        if (sessionResult.Last is { Lifetime.IsTerminated: false } result)
        {
            result.Lifetime.AddAction(Queue.WhileInMenu(() =>
            {
                if (newLevels.AreWaiting)
                    Views.PlayerLevelUpWindow.InsertInHistoryAfter(result, newLevels.Tell());
            }));
        }
        else if (newLevels.AreWaiting)
        {
            Queue.Insert(Views.PlayerLevelUpWindow, newLevels.Tell());
        }
    }
}
