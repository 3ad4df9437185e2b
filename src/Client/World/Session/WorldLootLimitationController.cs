using Game.Sessions;
using Settings.Game;
using Settings.Game.Entity;

namespace Game.Worlds;

/// <summary>How much of each reward the present stage may still give.</summary>
public sealed class WorldLootLimitations : BattleRewardLimitation;

public sealed class WorldLootLimitationController : Controller
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly StageSummaryModel summaryModel = null!;

    /// <summary>The server's caps for this level less what the session has gained; none for a level without caps.</summary>
    public WorldLootLimitations? GetLimitations()
    {
        IEnumerable<BattleRewardLimitation> table = session.HaveBuddy ? settings.SnapshotBattleRewardLimitations : settings.CampaignBattleRewardLimitations;
        var place = (session.ChapterMission.Chapter.ToInt(), session.ChapterMission.Mission.ToInt(), session.LevelNumber);
        if (table.FirstOrDefault(row => (row.Chapter, row.Mission, row.Level) == place) is not { } cap)
            return null;

        var gained = summaryModel.Summary;
        return new()
        {
            Xp = Left(cap.Xp, gained.Experience),
            Gold = Left(cap.Gold, gained.Gold),
            Crystals = Left(cap.Crystals, gained.Crystal),
            CommonKeys = Left(cap.CommonKeys, gained.CommonKeys),
            UncommonKeys = Left(cap.UncommonKeys, gained.UncommonKeys),
            RareKeys = Left(cap.RareKeys, gained.RareKeys),
            EpicKeys = Left(cap.EpicKeys, gained.EpicKeys),
            LegendaryKeys = Left(cap.LegendaryKeys, gained.LegendaryKeys),
            MythicKeys = Left(cap.MythicKeys, gained.MythicKeys),
            Weapons = Left(cap.Weapons, gained.WeaponsId.Length),
            Armors = Left(cap.Armors, gained.ArmorsId.Length),
            Pets = Left(cap.Pets, gained.PetsId.Length),
            Totems = Left(cap.Totems, gained.TotemsId.Length),
        };
    }

    static int Left(int cap, int gained) => Math.Max(cap - gained, 0);
}
