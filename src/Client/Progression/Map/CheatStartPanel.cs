using Game.Descriptions;
using Game.Extensions;
using Game.Social;
using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using static Game.Sessions.SessionStartController;

namespace Game.UI.Views;

/// <summary>For developers: starts a session in any chapter, mission, kind of step and level. It shows while the menu's cheats are on.</summary>
public sealed class CheatStartPanel : APropertyBindableBehaviour, IHudComponent
{
    static readonly ChapterStepCategory[] levelTypes = [.. Enum.GetValues<ChapterStepCategory>().Where(category => category != ChapterStepCategory.Undefined)];

    [Inject] readonly CheatSettingModel cheats = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly MissionLauncher launcher = null!;
    [Inject] readonly UserClanController clans = null!;

    ChapterId[] chapters = [];
    MissionId[] missions = [];
    int[] levels = [];
    int chapterIndex, missionIndex, levelTypeIndex, levelIndex;

    public bool ShowCheats => cheats.MenuCheatsEnabled;
    public bool UseBuddy { get; set; }
    public bool ShowCheatStartPanel { get; private set => Change(ref field, value); }

    MissionDescription? Chosen =>
        missionIndex < missions.Length ? descriptions.GetMissionDescription(new(chapters[chapterIndex], ChapterType.Default, missions[missionIndex])) : null;

    int LevelId => levels.Length > 0 ? levels[levelIndex] : -1;

    public void Initialize(Lifetime lifetime)
    {
        cheats.OnMenuCheatsEnabledChanged.Subscribe(lifetime, _ => RaisePropertyChanged(nameof(ShowCheats)));
        chapters = [.. descriptions.Chapters.Missions.Select(mission => mission.ChapterId).Distinct()];
        missions = MissionsOf(ChapterId.Chapter1);
        ResetLevels(resetsMission: true);
    }

    public void UpdateView() => RebindAll();

    protected override void Build(UiRect root)
    {
        root.AddButton(EButtonColor.Gray, () => "Jump", () => ShowCheatStartPanel = !ShowCheatStartPanel, style: Theme.Label)
            .Anchor(Alignment.BottomLeft, 32, -520, 170, 88).ShowIf(() => ShowCheats);
        var panel = root.AddWindow("").Anchor(Alignment.Centre, 0, -40, 700, 750).ShowIf(() => ShowCheats && ShowCheatStartPanel).Rect;
        var rows = panel.AddColumn(14).Fill(40, 40, 40, 40);
        AddStepper(rows, "chapter", () => Chosen == null ? "" : $"Chapter {(int)chapters[chapterIndex]}", StepChapter);
        AddStepper(rows, "mission", () => $"{missions.ElementAtOrDefault(missionIndex)}", StepMission);
        AddStepper(rows, "step", () => $"{levelTypes[levelTypeIndex]}", StepLevelType);
        AddStepper(rows, "level", () => $"Level {LevelId}", StepLevel);
        rows.AddFormRow(() => "With a buddy").AddSwitch().PreferredSize(150, 84).BindTwoWay(() => UseBuddy, on => UseBuddy = on);
        rows.AddButton(EButtonColor.Green, () => "Start there", CheatStart);
    }

    static void AddStepper(UiRect rows, string name, Func<string> text, Action<int> step)
    {
        var row = rows.AddRow(12).PreferredSize(height: 92);
        row.AddButton(EButtonColor.Blue, () => "‹", () => step(-1)).PreferredSize(110, 92).Named($"Previous {name}");
        row.AddText(text, Theme.Heading).PreferredSize(0, share: 1);
        row.AddButton(EButtonColor.Blue, () => "›", () => step(1)).PreferredSize(110, 92).Named($"Next {name}");
    }

    static int Wrap(int index, int count) => count == 0 ? 0 : (index + count) % count;

    void StepChapter(int by)
    {
        chapterIndex = Wrap(chapterIndex + by, chapters.Length);
        if (Chosen?.GetLevelIds() is { Length: > 0 })
            ResetLevels(resetsMission: true);
    }

    void StepMission(int by)
    {
        missionIndex = Wrap(missionIndex + by, missions.Length);
        ResetLevels(resetsMission: false);
    }

    /// <summary>Chooses the next kind of step that has levels. If none has, the choice stays.</summary>
    void StepLevelType(int by)
    {
        for (var tries = 0; tries < levelTypes.Length; tries++)
        {
            levelTypeIndex = Wrap(levelTypeIndex + by, levelTypes.Length);
            if (Chosen?.GetLevelIds(levelTypes[levelTypeIndex]) is { Length: > 0 })
                break;
        }

        ResetLevels(resetsMission: true);
    }

    void StepLevel(int by)
    {
        levelIndex = Wrap(levelIndex + by, levels.Length);
        RebindAll();
    }

    void ResetLevels(bool resetsMission)
    {
        levels = Chosen?.GetLevelIds(levelTypes[levelTypeIndex]) ?? [];
        levelIndex = 0;
        missions = MissionsOf(chapters.ElementAtOrDefault(chapterIndex));
        if (resetsMission)
            missionIndex = 0;
        MakeBindReadyAndRebindAll();
    }

    MissionId[] MissionsOf(ChapterId chapter) => [.. (descriptions.GetMissions(chapter) ?? []).Select(mission => mission.MissionId).Distinct()];

    void CheatStart()
    {
        if (Chosen is not { } mission)
            return;

        var options = new SessionStartOptions
        {
            ChapterMission = mission.ToChapterMission(),
            UseCheat = true,
            StepCategory = levelTypes[levelTypeIndex],
            LevelId = LevelId,
        };
        var buddy = clans.GetAvailableMembers().Where(member => !clans.ItsMe(member.Profile.CharacterId)).MaxBy(member => member.Power);
        if (UseBuddy && buddy != null)
            launcher.Start(buddy, options);
        else
            launcher.Start(options);
    }
}
