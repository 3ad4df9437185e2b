using Game.Descriptions;
using Game.Net;
using Game.Sessions;
using Kalvo.Engine.Descriptions.Chapters;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;

namespace Game;

/// <summary>The server's record of the campaign, and the mission that the player has selected. Nothing of it is stored on the device.</summary>
public sealed class UserCampaignController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly SessionLootDepositController deposit = null!;

    Signal onCampaignChanged = null!, onSelectedMissionChanged = null!, onLocationOpened = null!, onMissionOpened = null!;
    CampaignDto? campaign;

    public CampaignProgress CampaignProgress { get; } = new();

    /// <summary>Fires after every record, changed or not, and when a reward was claimed.</summary>
    public ISignalSubsribe OnCampaignChanged => onCampaignChanged;

    public ISignalSubsribe OnSelectedMissionChanged => onSelectedMissionChanged;

    /// <summary>A record has opened another chapter. The first record of a run opens nothing.</summary>
    public ISignalSubsribe OnLocationOpened => onLocationOpened;

    /// <summary>A record has opened another mission in the same chapter.</summary>
    public ISignalSubsribe OnMissionOpened => onMissionOpened;

    // The selected mission; undefined until the first record.
    public ChapterId CurrentChapterId { get; set; }
    public MissionId CurrentMissionId { get; set; }
    public bool IsDungeon { get; private set; }

    // The furthest mission that can be played.
    public ChapterId MaxChapterId => CampaignProgress.ChapterId;
    public MissionId MaxMissionId => CampaignProgress.MissionId;

    /// <summary>The missions that were played, with the levels passed in each.</summary>
    public List<CampaignMissionDto> Missions => campaign?.Missions ?? [];

    public List<CampaignRewardDto> UnclaimedRewards => campaign?.Rewards ?? [];
    public bool HaveUnclaimedRewards => UnclaimedRewards.Count > 0;

    /// <summary>In spite of its name, true while the mission has never been played.</summary>
    public bool HaveProgress(ChapterId chapter, MissionId mission) =>
        !Missions.Exists(record => record.Chapter == (int)chapter && record.Mission == (int)mission);

    public void SetSelectedMission(ChapterId chapter, MissionId mission)
    {
        CurrentChapterId = chapter;
        CurrentMissionId = mission;
        IsDungeon = descriptions.Chapters.GetMissionById(chapter, mission)?.Type == MissionType.Dungeon;
        onSelectedMissionChanged.Fire();
    }

    /// <summary>Fetches the record, with the rewards that wait.</summary>
    public IAsyncResponse<CampaignResponse> RequestCampaignReward() =>
        rpc.Rpc.Request(new CampaignRequest()).OnSuccess(answer => ApplyCampaignProgress(answer.Campaign));

    public IAsyncResponse<CampaignRewardResponse> ClaimCampaignReward(CampaignRewardDto reward) => rpc.Rpc
        .Request(new CampaignRewardRequest { Chapter = reward.Chapter, Mission = reward.Mission, Level = reward.Level })
        .OnSuccess(_ =>
        {
            // The new record may be long in coming.
            UnclaimedRewards.RemoveAll(other => (other.Chapter, other.Mission, other.Level) == (reward.Chapter, reward.Mission, reward.Level));
            onCampaignChanged.Fire();
            RequestCampaignReward();
        });

    public void ApplyCampaignProgressFromProfile() => ApplyCampaignProgress(profile.Character?.Campaign);

    public void ApplyCampaignProgress(CampaignDto? record)
    {
        if (record == null)
            return;

        var isFirst = MaxChapterId == ChapterId.Undefined;
        campaign = record;
        CampaignProgress.UpdateProgress(record);
        if (CurrentChapterId == ChapterId.Undefined || CurrentMissionId == MissionId.Undefined)
            (CurrentChapterId, CurrentMissionId) = (MaxChapterId, MaxMissionId);

        onCampaignChanged.Fire();
        if (isFirst)
            return;

        if (CampaignProgress.LocationOpened)
            onLocationOpened.Fire();
        else if (CampaignProgress.MissionOpened)
            onMissionOpened.Fire();
    }

    protected override void OnPreinitialize()
    {
        onCampaignChanged = new(Lifetime);
        onSelectedMissionChanged = new(Lifetime);
        onLocationOpened = new(Lifetime);
        onMissionOpened = new(Lifetime);
        injector.Inject(CampaignProgress);
    }

    protected override void OnInitialize()
    {
        RequestCampaignReward();
        deposit.OnSendBattleComplete.Subscribe(Lifetime, (answer, _) => ApplyCampaignProgress(answer.Campaign));
        profile.OnProfileReceived.Subscribe(Lifetime, ApplyCampaignProgressFromProfile);
    }
}
