using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Settings.Game;

namespace Game.Social;

public sealed class ReplicaGameModeData(ChapterId chapter, MissionId mission) : UIData
{
    public ChapterId CurrentChapter => chapter;
    public MissionId CurrentMission => mission;
}

/// <summary>The choice of a mission's companion: the clan's other members, the strongest first. The list opens at the best who may come along.</summary>
public sealed class ReplicaGameModeWindow : UIView<ReplicaGameModeData>, IUIFullScreen
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanBuddyController buddies = null!;
    [Inject] readonly MissionLauncher launcher = null!;

    InfiniteScroll list = null!;

    public string DescriptionText => string.Format(ScriptLocalization.ClanmateSelectHelp, settings.Constants.ClanMemberBattleAssistPowerThreshold);
    public List<BuddyInfo> Infos { get; private set => Change(ref field, value); } = [];

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.Companion_Title, EButtonColor.Blue, "menu/friends");
        frame.Header.AddText(() => DescriptionText, Theme.Label, Alignment.Left, wraps: true).PreferredSize(0, 84, share: 1);
        list = frame.Body.AddRecyclingList(
            () => Infos, (BuddyClanMemberItem row, BuddyInfo buddy) =>
                row.Init(buddy, Data!.CurrentChapter, Data.CurrentMission, Infos.IndexOf(buddy) + 1), spacing: 12);
        frame.Body.AddEmptyState("menu/friends", () => ScriptLocalization.Companion_Empty).ShowIf(() => Infos is []);
    }

    protected override void OnOpen()
    {
        buddies.OnBuddiesChanged.Subscribe(Lifetime, ReadBuddies);
        launcher.WatchPrices(Lifetime, ReadBuddies);
        ReadBuddies();

        // The client learns of a changed power only with the next poll, but the server goes by the present ones.
        clans.GetMyClanInfo();
        var best = Infos.FindIndex(buddy => buddy.IsAvailable && buddy.Power > clans.MyMemberData?.Power && clans.IsWithinAssistRange(buddy.Power));
        if (best >= 0)
            list.SetScrollIndexOnDelayedRefreshContent(best);
    }

    void ReadBuddies() => Infos = [.. buddies.Buddies.Where(buddy => !clans.ItsMe(buddy.Id)).OrderByDescending(buddy => buddy.Power)];
}
