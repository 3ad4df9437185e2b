using Game;

namespace Journeys;

/// <summary>What only a new player meets.</summary>
public sealed partial class ScriptedPlayer
{
    /// <summary>Starts as a new player: agrees to the privacy policy, skips the comic as soon as it can, and waits for the first screen.</summary>
    public void StartFirstTime(Account? account = null)
    {
        IsNewToTheGame = true;
        Launch(account);
        PassFirstStart();
    }

    /// <summary>Answers whichever of the two still comes, until the first screen is there.</summary>
    public void PassFirstStart()
    {
        Frames(2);
        Until(() =>
        {
            if (Sees(ScriptLocalization.Privacy_Agree))
                Tap(ScriptLocalization.Privacy_Agree);
            else if (Sees(ScriptLocalization.Comics_Skip))
                Tap(ScriptLocalization.Comics_Skip);
            return Root.Context.IsReady;
        }, what: "the end of the first start");
        WaitUntilLoaded();
    }
}
