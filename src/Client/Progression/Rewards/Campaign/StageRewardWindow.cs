using System.Numerics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Settings.Game;
using Settings.Game.Entity;

namespace Game.UI.Views;

public sealed class StageRewardWindowData : UIData
{
    /// <summary>The block that is open, or -1; none until the window has chosen one. It outlasts a comic that covers the window.</summary>
    internal int? ExpandedIndex;
}

/// <param name="Index">The mission's place in its chapter's progress, from 0.</param>
public sealed record MissionRewardInfo(MissionProgressState ProgressState, CampaignRewardDescriptor Descriptor, int Index);

/// <param name="IsReached">The chapter is open, or lies behind the player.</param>
public sealed record ChapterRewardInfo(ChapterId ChapterId, List<MissionRewardInfo> Missions, bool IsReached);

/// <summary>What the campaign gives for its missions, a block for each chapter. One block at a time is open.</summary>
public sealed class StageRewardWindow : UIView<StageRewardWindowData>, IUIFullScreen
{
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly GameSettings settings = null!;

    UiRect column = null!;

    public List<ChapterRewardInfo> Chapters { get; private set => Change(ref field, value); } = [];

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.StageReward_Title, EButtonColor.Gold, "chest/legendary");
        frame.Header.AddText(() => ReachInLocation, Theme.Label, Alignment.Left);
        column = frame.Body.AddScrollColumn(0);
        column.BindList(() => Chapters, (ChapterRewardItem block, ChapterRewardInfo info) =>
            block.Init(info, Chapters.IndexOf(info) == Data!.ExpandedIndex, () => OnChapterClick((UiRect)block.Transform, (int)info.ChapterId - 1)));
    }

    string ReachInLocation =>
        campaign.CampaignProgress.TryGetNextMission(out var chapter, out var mission)
            ? string.Format(ScriptLocalization.BestScoreCounter, (int)chapter, (int)mission)
            : "";

    protected override void OnOpen()
    {
        var first = campaign.HaveUnclaimedRewards ? campaign.UnclaimedRewards.Min(reward => reward.Chapter) : (int)campaign.CampaignProgress.ChapterId;
        Data!.ExpandedIndex ??= Math.Max(0, first - 1);
        Refresh();
        campaign.OnCampaignChanged.Subscribe(Lifetime, () =>
        {
            Refresh();
            RaisePropertyChanged(nameof(ReachInLocation));
        });
        StartRoutine(ScrollToFirstReward());
    }

    /// <summary>The tapped chapter stays where it is, even when a chapter above it closes.</summary>
    void OnChapterClick(UiRect block, int index)
    {
        var place = block.Upper.Y;
        Data!.ExpandedIndex = Data.ExpandedIndex == index ? -1 : index;
        Refresh();
        Canvas.UpdateAll();
        Motions.KillAll(column);
        column.Anchored += new Vector2(0, place - block.Upper.Y);
    }

    void Refresh() => Chapters =
    [
        .. Enumerable.Range(1, settings.CampaignMissions.Max(mission => mission.Chapter)).Select(number => (ChapterId)number)
            .Select(chapter => new ChapterRewardInfo(chapter, RewardsOf(chapter), chapter <= campaign.MaxChapterId)),
    ];

    List<MissionRewardInfo> RewardsOf(ChapterId chapter)
    {
        var progress = campaign.CampaignProgress.GetChapterProgress(chapter);
        List<MissionRewardInfo> rows = [];
        foreach (var reward in settings.CampaignRewards.Where(reward => reward.Chapter == (int)chapter))
        {
            var index = progress.FindIndex(state => (int)state.MissionId == reward.Mission);
            if (index >= 0)
                rows.Add(new(progress[index], reward, index));
            else
                Log.Write(LogType.Error, $"missing progress of reward Chapter {reward.Chapter}, Mission {reward.Mission}");
        }

        return [.. rows.OrderBy(row => row.Index)];
    }

    /// <summary>The first reward that can be claimed comes into view, or else the open block, unless the player has scrolled by then.</summary>
    IEnumerator<Wait> ScrollToFirstReward()
    {
        var start = column.Anchored;
        yield return Wait.RealSeconds(0.2f);
        List<ChapterRewardItem> blocks = [];
        column.Object.GetAll(blocks, Find.Children);
        if (column.Anchored != start || blocks.Find(block => block.IsRestored) is not { } open)
            yield break;

        var distance = -((UiRect)open.Transform).Upper.Y + open.DistanceToFirstClaim;
        var limit = Math.Max(0, column.Size.Y - ((UiRect)column.Parent!).Size.Y);
        Motions.MoveAnchored(column, column.Anchored with { Y = Math.Clamp(distance - 20, 0, limit) }, 1).On(MotionClock.Real);
    }
}
