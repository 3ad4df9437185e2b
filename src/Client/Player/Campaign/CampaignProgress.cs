using Game.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Shared.Types.Dtos;

namespace Game;

public enum MissionState
{
    /// <summary>A mission that is played to its last level, or a dungeon whose parent mission is.</summary>
    Opened = 0,

    Locked = 1,

    /// <summary>Can be played and is not finished; never a dungeon.</summary>
    Active = 2,
}

public sealed class MissionProgressState
{
    public ChapterId ChapterId;
    public MissionId MissionId;
    public MissionState State;
    public MissionType MissionType;

    /// <summary>Whether all levels of the mission were passed.</summary>
    public bool Done;
}

/// <summary>How far the player has come: a state for each mission of the campaign's chain, and for each dungeon that hangs off it.</summary>
public sealed class CampaignProgress
{
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserCampaignController owner = null!;

    List<CampaignMissionDto> records = [];

    /// <summary>In the order of the chain, each dungeon right after its parent.</summary>
    List<MissionProgressState> states = [];

    // The furthest mission that can be played; undefined until the first record.
    public ChapterId ChapterId { get; private set; }
    public MissionId MissionId { get; private set; }

    /// <summary>The last record changed <see cref="ChapterId"/>.</summary>
    public bool LocationOpened { get; private set; }

    /// <summary>The last record changed <see cref="MissionId"/>.</summary>
    public bool MissionOpened { get; private set; }

    /// <summary>The last record finished the last mission of all.</summary>
    public bool CampaignFinished { get; private set; }

    public bool HaveAnyProgress => records.Count > 0;

    bool HaveMissionsLeft => states.Exists(state => state is { MissionType: MissionType.Mission, Done: false });

    public bool MissionIsSelected(ChapterId chapter, MissionId mission) => owner.CurrentChapterId == chapter && owner.CurrentMissionId == mission;

    public List<MissionProgressState> GetChapterProgress(ChapterId chapter) => states.FindAll(state => state.ChapterId == chapter);

    /// <summary>The furthest mission that can be played, if the campaign has it.</summary>
    public bool TryGetNextMission(out ChapterId chapter, out MissionId mission)
    {
        var exists = descriptions.Chapters.GetMissionById(ChapterId, MissionId) != null;
        (chapter, mission) = exists ? (ChapterId, MissionId) : default;
        return exists;
    }

    public void UpdateProgress(CampaignDto campaign)
    {
        records = campaign.Missions ?? [];
        ProcessCampaingProgress();
    }

    public void ProcessCampaingProgress()
    {
        if (!HaveAnyProgress)
            (ChapterId, MissionId) = (ChapterId.Chapter1, MissionId.Mission1);

        // The furthest mission is found before the dungeons are in the list: their numbers are higher than any mission's.
        FillMissionsProgress();
        FillDungeonsProgress();
    }

    void FillMissionsProgress()
    {
        var before = (ChapterId, MissionId);
        var hadMissionsLeft = HaveMissionsLeft;
        states = [];
        var isReachable = true;
        foreach (var mission in Chain())
        {
            var isDone = IsDone(mission);
            var state = isDone ? MissionState.Opened : isReachable || RecordOf(mission) != null ? MissionState.Active : MissionState.Locked;
            states.Add(NewState(mission, state));
            isReachable = isDone;
        }

        (ChapterId, MissionId) = states.Where(state => state.State != MissionState.Locked)
            .Select(state => (state.ChapterId, state.MissionId)).DefaultIfEmpty(before).Max();
        if (owner.CurrentChapterId == ChapterId.Undefined)
            owner.SetSelectedMission(ChapterId, MissionId);
        LocationOpened = ChapterId != before.ChapterId;
        MissionOpened = MissionId != before.MissionId;
        CampaignFinished = hadMissionsLeft && !HaveMissionsLeft;
    }

    void FillDungeonsProgress()
    {
        foreach (var dungeon in descriptions.Chapters.Missions.Where(mission => mission.Type == MissionType.Dungeon))
        {
            var parent = states.FindIndex(state => state.ChapterId == dungeon.ParentChapterId && state.MissionId == dungeon.ParentMissionId);
            if (parent >= 0)
                states.Insert(parent + 1, NewState(dungeon, states[parent].State == MissionState.Opened ? MissionState.Opened : MissionState.Locked));
        }
    }

    /// <summary>The missions from the head on; a ring ends where it closes.</summary>
    IEnumerable<MissionDescription> Chain()
    {
        var chapters = descriptions.Chapters;
        var unvisited = chapters.Missions.Where(mission => mission.Type == MissionType.Mission).ToList();
        var current = unvisited.Find(mission => mission.ChapterId == chapters.HeadChapterId && mission.MissionId == chapters.HeadMissionId);
        while (current is { } parent)
        {
            yield return parent;
            unvisited.Remove(parent);
            current = unvisited.Find(mission => mission.ParentChapterId == parent.ChapterId && mission.ParentMissionId == parent.MissionId);
        }
    }

    CampaignMissionDto? RecordOf(MissionDescription mission) =>
        records.Find(record => record.Chapter == (int)mission.ChapterId && record.Mission == (int)mission.MissionId);

    bool IsDone(MissionDescription mission) => RecordOf(mission)?.Level == mission.GetLevelCount();

    MissionProgressState NewState(MissionDescription mission, MissionState state) =>
        new() { ChapterId = mission.ChapterId, MissionId = mission.MissionId, State = state, MissionType = mission.Type, Done = IsDone(mission) };
}
