using Game.Descriptions;

namespace Game;

public sealed class ChapterData
{
    public ChapterMission ChapterMission;
    public int[]? UnclaimedLevels;
    public int LevelCompleted;
    public bool Completed;
    public bool IsNew;
}

/// <summary>Records of missions kept on the device. The campaign itself is the server's: see <see cref="UserCampaignController"/>.</summary>
public sealed class UserChapterModel : ArrayPersistantModel<ChapterData>
{
    public override string PersistanceName => nameof(UserChapterModel);

    public ChapterData[] Chapters
    {
        get => Values;
        set => Values = value;
    }
}
