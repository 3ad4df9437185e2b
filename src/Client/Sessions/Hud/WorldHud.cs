using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Platform;

namespace Game.UI.Views;

/// <summary>The display over a battle: the hero's level, the session's gold, the boss's health, and what has just been learnt.</summary>
public sealed class WorldHud : UIView, IUIOverlay
{
    const float ButtonSize = 116, SmallButtonSize = 88, Margin = 36;

    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly IUiControl uiControl = null!;
    [Inject] readonly IWorldControl world = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly Events events = null!;

    SkillProgressComponent skillProgress = null!;
    SessionRewardsDisplay rewards = null!;
    AbilityNotification notification = null!;
    MaintenanceTimerComponent maintenanceTimer = null!;
    BossBar bossBar = null!;

    public string LevelText => levels.IsMax ? ScriptLocalization.MaxHeroLevel : string.Format(ScriptLocalization.LvlCounterShort, levels.AppliedLevel);
    public string CameraIndicator => world.CameraIsDefault ? "1" : "2";

    /// <summary>The session forgets its numbers when it ends; here they stay until the room is gone.</summary>
    public override bool HoldsValues => session.IsTerminating;

    public void OnClickPause() => uiConfig.PauseWindow.OpenOnce();

    public void OnClickSettings() => uiConfig.QualityPopup.OpenOnce();

    public void ChangeCamera()
    {
        world.SwitchCamera();
        RaisePropertyChanged(nameof(CameraIndicator));
    }

    protected override void Build(UiRect root)
    {
        root.AddDisplay();
        root.AddIconButton(EButtonColor.Blue, "glyph/pause", OnClickPause).Named("Pause").Anchor(Alignment.TopLeft, Margin, 30, ButtonSize, ButtonSize);

        var level = root.AddPart("Level").Anchor(Alignment.Top, -30, 14, 500, 150);
        skillProgress = level.AddPart<SkillProgressComponent>().Fill(left: 70);
        level.AddIcon("currency/experience", 62, 58, 118);
        level.AddText(() => LevelText, Theme.Number).Place(120, 33, 360, 50);
        rewards = root.AddPart<SessionRewardsDisplay>().Fill();

        bossBar = root.AddPart<BossBar>().Anchor(Alignment.Top, 0, 236, BossBar.Width, BossBar.Height);

        notification = root.AddPart<AbilityNotification>().Anchor(Alignment.Top, 0, 168, 900, 180);
        maintenanceTimer = root.AddPart<MaintenanceTimerComponent>().Anchor(Alignment.BottomLeft, Margin, -Margin, 250, SmallButtonSize);

        var tools = root.AddColumn(18, Alignment.Bottom).Anchor(Alignment.BottomRight, -Margin, -Margin, SmallButtonSize, 200);
        tools.Object.Add(new CanvasGroup { Alpha = 0.75f });
        var camera = tools.AddIconButton(EButtonColor.Gray, "glyph/camera", ChangeCamera).IgnoreDoubleClicks().Named("Camera");
        camera.PreferredSize(SmallButtonSize, SmallButtonSize);
        ((UiRect)camera.Transform).AddText(() => CameraIndicator, Theme.Number with { Size = 30 }).Anchor(Alignment.BottomRight, -10, -12, 24, 34);
        tools.AddIconButton(EButtonColor.Gray, "glyph/cog", OnClickSettings).Named("Settings").PreferredSize(SmallButtonSize, SmallButtonSize);
    }

    protected override void OnOpen()
    {
        rewards.Init(Lifetime);
        notification.Init(Lifetime);
        maintenanceTimer.Init(Lifetime);
        levels.OnLevelChanged.Subscribe(Lifetime, _ =>
        {
            if (!HoldsValues)
                RaisePropertyChanged(nameof(LevelText));
        });
        bossBar.Init(Lifetime);
        events.OnPause.Subscribe(Lifetime, PauseWhenGone);
        events.OnFocus.Subscribe(Lifetime, hasFocus => PauseWhenGone(!hasFocus));

        ShowStage();
        session.OnSessionStarted.Subscribe(Lifetime, _ => ShowStage());
    }

    /// <summary>A player who has minimised the window or works in another one can't dodge.</summary>
    void PauseWhenGone(bool isGone)
    {
        if (isGone && ActiveAndEnabled && !uiControl.HasOpenWindows)
            OnClickPause();
    }

    /// <summary>When the room is won, its stage counts on the way to the next level-up. After a level-up, the count begins anew.</summary>
    void ShowStage()
    {
        RebindAll();
        skillProgress.IsVisible = session.IsDungeon;
        var (current, total) = session.SessionLevelUp;
        skillProgress.Set(current, total);
        if (session.Handler is not { } stage)
            return;

        if (stage.WorldType == WorldType.Restoring)
            skillProgress.Hide();
        var whileShown = Lifetime.DefineNested();
        stage.Lifetime.AddDefinition(whileShown);
        stage.SubscribeOnFinish(whileShown.Lifetime, _ =>
        {
            if (stage.WorldType != WorldType.Restoring)
                skillProgress.Set(current + 1, total);
            levels.OnLevelChanged.Subscribe(whileShown.Lifetime, _ =>
            {
                if (!HoldsValues)
                    skillProgress.Set(session.SessionNextLevelUp.Current, session.SessionNextLevelUp.Total);
            });
        });
    }
}
