using System.Numerics;
using Platform;
using Settings.Game;
using Settings.Game.Entity;

namespace Game.UI.Views;

/// <param name="Loot">None when the settings give the level no reward.</param>
public sealed record LevelRewardInfo(int Level, bool Reached, LootDescriptor? Loot);

/// <summary>A tab with the reward of every account level, five in a row, and the way to the next level. It fills its place.</summary>
public sealed class LevelRewardWindow : ATab
{
    const int PerRow = 5;
    const float Gap = 10;

    /// <summary>Where the list was left, for as long as the program runs.</summary>
    static Vector2? savedPosition;

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserExperienceController experience = null!;

    UiRect column = null!;
    bool isInPlace;

    public string AccountLevelText => $"{experience.CurrentLevelDescriptor?.Level}";
    public string NextAccountLevelText => $"{experience.NextLevelDescriptor?.Level}";

    /// <summary>Up to the last level that fills a row.</summary>
    public IEnumerable<LevelRewardInfo> Levels =>
        Enumerable.Range(1, settings.Levelups.Count / PerRow * PerRow).Select(level => new LevelRewardInfo(level, user.AccountLevel >= level, RewardOf(level)));

    protected override void Build(UiRect root)
    {
        var progress = root.AddRow(16, Alignment.Centre).AlongTop(20, 110, margin: 12);
        AddStar(progress, () => AccountLevelText);
        var way = progress.AddPart("Bar").PreferredSize(0, share: 1);
        way.AddProgressBar(() => (experience.ExperienceAccount, experience.DifferenceExperience)).Fill(0, 30, 0, 30)
            .ShowIf(() => !experience.IsHighestLevelReached);
        AddStar(progress, () => NextAccountLevelText).ShowIf(() => !experience.IsHighestLevelReached);

        var full = way.AddBar("green").Fill(0, 30, 0, 30).ShowIf(() => experience.IsHighestLevelReached);
        full.Value = 1;
        ((UiRect)full.Transform).AddText(() => ScriptLocalization.MaxHeroLevel, Theme.Mark).Fill(12, 0, 12);

        column = root.AddPart("Levels").Fill(top: 140).AddScrollColumn();
        column.AddGrid(PerRow, LevelRewardWindowItem.Width, LevelRewardWindowItem.Height, Gap)
            .BindList(() => Levels, (LevelRewardWindowItem cell, LevelRewardInfo level) => cell.Init(level));
    }

    protected override void OnLifetimeInitialized()
    {
        user.Experience.SubscribeOnChange(Lifetime!, _ => RebindAll());
        user.AccountLevel.SubscribeOnChange(Lifetime!, _ => RebindAll());
        Show();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Lifetime != null)
            Show();
    }

    protected override void OnDisabled()
    {
        if (isInPlace)
            savedPosition = column.Anchored;
        isInPlace = false;
        base.OnDisabled();
    }

    void Show()
    {
        MakeBindReadyAndRebindAll();
        StartRoutine(GoToPlace());
    }

    /// <summary>To where the list was left, or at first to the row of the player's level. Before the rows are laid out there is nothing to scroll.</summary>
    IEnumerator<Wait> GoToPlace()
    {
        yield return Wait.Frame;
        column.Anchored = savedPosition ?? new(column.Anchored.X, (user.AccountLevel - 1) / PerRow * (LevelRewardWindowItem.Height + Gap));
        isInPlace = true;
    }

    LootDescriptor? RewardOf(int level) =>
        settings.Levelups.Find(row => row.Level == level) is { } row ? settingsCache.GetLootByBundle(row.BundleGroup)?.FirstOrDefault() : null;

    static UiRect AddStar(UiRect row, Func<string> level)
    {
        var star = row.AddPicture("currency/experience").PreferredSize(110).Rect;
        star.AddText(level, Theme.Heading).Fill(20, 8, 20);
        return star;
    }
}

/// <summary>A level and its reward, which is ticked once the level is reached.</summary>
public sealed class LevelRewardWindowItem : APropertyBindableBehaviour
{
    public const float Width = 176, Height = 226;

    LevelRewardInfo info = null!;
    LootItem reward = null!;

    public string LevelText => string.Format(ScriptLocalization.AccountRewardsLevel, info.Level);

    public void Init(LevelRewardInfo level)
    {
        info = level;
        reward.Object.Active = info.Loot != null;
        if (info.Loot != null)
            reward.Init(info.Loot);
        reward.Marks = info.Reached ? CardMarks.Claimed : CardMarks.None;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.AddPicture("row/plain").Fill().Bind(() => Sprite.Of(info.Reached ? "row/done" : "row/plain"));
        root.AddText(() => LevelText, Theme.Mark).AlongTop(10, 44, margin: 8);
        root.AddPicture("mark/done").CentreAt(Width / 2, 134, 84).ShowIf(() => info.Reached && info.Loot == null);
        reward = root.AddPart<LootItem>().CentreAt(Width / 2, 134, 146);

        // A reward that the player already has needs no hint.
        root.AddPart("Cover").Fill().ShowIf(() => info.Reached).Object.Add<Blank>();
    }
}
