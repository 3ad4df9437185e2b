using Game.Analytics;
using Game.Controllers.States;
using Game.Descriptions;
using Game.Sessions;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Map;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Settings.Game;

namespace Game.UI.Views;

public sealed class SessionResultWindowData(
    SessionResult output, int startExperience, int neededExperience, int accountLevel, bool finishChapter, Action? onCompleteAction = null) : UIData
{
    public SessionResult Output = output;

    /// <summary>The experience within the account's level, the span of that level and the level, all with the result paid.</summary>
    public int StartExperience = startExperience, NeededExperience = neededExperience, AccountLevel = accountLevel;

    /// <summary>The mission was won.</summary>
    public bool FinishChapter = finishChapter;

    public Action? OnCompleteAction = onCompleteAction;
}

/// <summary>
/// The end of a session: how far the hero came, the experience, the loot, and then the ways on. It shows in the won room when a next
/// mission can be started from there, else in the lobby.
/// </summary>
public sealed partial class SessionResultWindow : UIView<SessionResultWindowData>, IShownOverMap
{
    const float BlockInputSeconds = 2;

    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionStartController sessionStart = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UserEnergyController energy = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly UIController uiController = null!;
    [Inject] readonly AudioController audio = null!;

    enum PlayMoreStatus { Offered = 0, Accepted = 1, Declined = 2 }

    public int LevelNumber => Mission.Mission.ToInt();
    public string ChapterNumberText => string.Format(ScriptLocalization.ChapterNumber, Math.Max(Mission.Chapter.ToInt(), 1));
    public string MissionText => IsDungeon ? ScriptLocalization.SessionResult_Dungeon : string.Format(ScriptLocalization.SessionResult_Mission, LevelNumber);
    public string XpText => Result.Experience.ToCommaString();
    public string RoomsCompletedText => string.Format(ScriptLocalization.Rooms_completed, Result.LevelsCompleted, RoomCount);
    public bool IsInGame => session.HasWorld;
    public bool IsDungeon => descriptions.GetMissionDescription(Mission)?.Type == MissionType.Dungeon;
    public bool ShowClaimButton => AreExitsShown && !IsInGame;
    public bool ShowCloseButton => AreExitsShown && IsInGame;
    public bool ShowDungeonReplayButton => ShowCloseButton && IsWon && IsDungeon;
    public bool ShowNextMissionButton => ShowCloseButton && IsWon && !IsDungeon;
    public Price Price => Price.Energy(settings.Constants.EnergyForBattle, energy.Energy.Current);
    public float ContinueButtonAlpha { get; private set => Change(ref field, value); }
    public float CloseButtonAlpha { get; private set => Change(ref field, value); }

    SessionResult Result => Data!.Output;
    ChapterMission Mission => Result.ChapterMission;
    bool IsWon => Data!.FinishChapter || IsTutorial;
    bool IsTutorial => Mission.Chapter.Type == ChapterType.Tutorial;

    /// <summary>The result may come from an earlier version of the game, whose mission this version lacks.</summary>
    int RoomCount => IsTutorial || descriptions.GetMissionDescription(Mission) == null
        ? Result.LevelsCompleted
        : descriptions.GetCountLevelsInMission(Mission.Chapter, Mission.Mission.Id);

    public override void OnBackPress()
    {
        if (!HasContent)
            return;

        if (ShowNextMissionButton)
            Report(PlayMoreStatus.Declined);
        if (IsInGame)
            stateManager.SetState(GameState.Menu, usePreloader: true);
        CloseSelf();
    }

    public void OnNextMissionButton()
    {
        if (!HasContent)
            return;

        if (FindNextMission() is not { } next)
        {
            Log.Write(LogType.Error, "could not find child mission");
            stateManager.SetState(GameState.Menu, usePreloader: true);
            return;
        }

        campaign.SetSelectedMission(next.ChapterId, next.MissionId);
        if (ShowNextMissionButton)
            Report(PlayMoreStatus.Accepted);
        StartSelectedMission();
    }

    public void OnDungeonReplayButton()
    {
        if (HasContent)
            StartSelectedMission();
    }

    protected override void Build(UiRect root)
    {
        var moment = root.AddMoment(
            () => IsWon ? ScriptLocalization.SessionResult_Won : ScriptLocalization.SessionResult_Title, onContinue: null, sound: AudioId.None);
        var banner = moment.WithBannerAt(540, emblemSize: 500).Title.Rect.Parent!.Object.Get<Image>()!;
        banner.Bind(() => Sprite.Of(IsWon ? "panel/banner-gold" : "panel/banner-blue"));
        moment.Rays.Light.BindColour(() => IsWon ? EButtonColor.Gold.Light() : EButtonColor.Blue.Light().Fade(0.35f));
        moment.Emblem.AddPicture(() => Sprite.Of(IsWon ? "result/won" : "result/home")).Fill(-110, 0, -110, 0);

        var body = moment.Body;
        body.AddText(() => $"{(IsTutorial ? ScriptLocalization.Tutor_Title : ChapterNumberText)} · {MissionText}", Theme.Heading).PreferredSize(height: 56);
        var progress = body.AddPicture("panel/card").PreferredSize(height: 236).Rect;
        progress.AddIcon("result/rooms", 84, 60, 76);
        progress.AddText(() => RoomsCompletedText, Theme.Number, Alignment.Left).Place(136, 30, 560, 60);
        var gain = progress.AddRow(8, Alignment.Right).Anchor(Alignment.TopRight, -44, 24, 280, 72).ShowIf(() => Result.Experience > 0);
        gain.AddText(() => $"+{XpText}", Theme.Healing);
        gain.AddPicture("currency/experience").PreferredSize(72).KeepsAspect = true;
        experienceBar = progress.AddPart<ExperienceBar>().AlongBottom(12, 132, margin: 20);
        BuildLoot(body.AddPicture("panel/card").PreferredSize(height: 480).Rect);

        var exits = body.AddRow(28, Alignment.Centre).PreferredSize(height: 156);
        var home = exits.AddButton(EButtonColor.Blue, () => ScriptLocalization.SessionResult_Home, OnBackPress, "glyph/home").ShowIf(() => ShowCloseButton);
        Fade(home, () => CloseButtonAlpha);
        var claim = exits.AddButton(
            EButtonColor.Gold, () => HasLoot ? ScriptLocalization.SessionResult_Take : ScriptLocalization.OK, OnBackPress, style: Theme.Title);
        Fade(claim.PreferredSize(560).Tag(ElementType.SessionResultClaimButton).ShowIf(() => ShowClaimButton), () => ContinueButtonAlpha);
        var next = exits.AddPriceButton(() => Price, OnNextMissionButton, () => ScriptLocalization.SessionResult_Next, EButtonColor.Gold);
        Fade(next.PreferredSize(500).ShowIf(() => ShowNextMissionButton), () => ContinueButtonAlpha);
        var again = exits.AddPriceButton(() => Price, OnDungeonReplayButton, () => ScriptLocalization.SessionResult_Again, EButtonColor.Gold);
        Fade(again.PreferredSize(500).ShowIf(() => ShowDungeonReplayButton), () => ContinueButtonAlpha);

        static void Fade(Button button, Func<float> alpha)
        {
            var group = button.Object.Add<CanvasGroup>();
            group.Bind(alpha, value => group.Alpha = value, code: "");
        }
    }

    protected override void OnOpen()
    {
        audio.PlayOneShot(AudioId.JngWin, fadeMusic: true);
        ShowExperience();
        session.SessionKilled = true;
        if (IsWon && IsInGame && !IsDungeon)
            Report(PlayMoreStatus.Offered);
    }

    protected override void OnClose()
    {
        Data!.OnCompleteAction?.Invoke();

        // The loot flies to the lobby's counters meanwhile. That of a tutorial is there already, and the tutorial goes on at once.
        if (HasLoot && !IsTutorial)
            uiController.BlockInputRealtime(BlockInputSeconds);
    }

    void Report(PlayMoreStatus status) => analytics.SendUiPlayMoreWindowEvent((int)status);

    /// <summary>After a chapter's last mission comes the first one of the chapter that follows the player's present one.</summary>
    MissionDescription? FindNextMission()
    {
        var missions = descriptions.Chapters.Missions.Where(mission => mission.Type == MissionType.Mission).ToList();
        var ofChapter = missions.FindAll(mission => mission.ChapterId == Mission.Chapter.Id);
        return ofChapter.Exists(mission => (int)mission.MissionId > LevelNumber)
            ? ofChapter.Find(mission => (int)mission.MissionId == LevelNumber + 1)
            : missions.Where(mission => mission.ParentChapterId == campaign.CurrentChapterId).MinBy(mission => mission.MissionId);
    }

    void StartSelectedMission()
    {
        CloseSelf();
        var selected = new ChapterMission(campaign.CurrentChapterId, ChapterType.Default, campaign.CurrentMissionId);
        sessionStart.Start(new() { ChapterMission = selected, StartInterface = StartInterfaceType.InGame });
    }
}
