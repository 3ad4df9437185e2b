using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

// A tutorial's battle has no pause, no level and no gold. These small displays stand in place of the usual one.

public sealed class TutorialBattleHud : UIView, IUIOverlay
{
    BossBar bossBar = null!;

    protected override void Build(UiRect root) => bossBar = root.AddPart<BossBar>().Anchor(Alignment.Top, 0, 130, BossBar.Width, BossBar.Height);

    protected override void OnOpen() => bossBar.Init(Lifetime);
}

public sealed class TutorialMaintenanceHUD : UIView, IUIOverlay
{
    MaintenanceTimerComponent timer = null!;

    protected override void Build(UiRect root) => timer = root.AddPart<MaintenanceTimerComponent>().Anchor(Alignment.TopLeft, 36, 30, 250, 88);

    protected override void OnOpen() => timer.Init(Lifetime);
}

/// <summary>For developers, who open it from code.</summary>
public sealed class TutorialEditorHud : UIView, IUIOverlay
{
    [Inject] readonly TutorialController tutorial = null!;

    public void Skip() => tutorial.DebugSkipCurrentStep();

    public void Complete() => tutorial.DebugCompleteTutorial();

    protected override void Build(UiRect root)
    {
        var buttons = root.AddColumn(16).Anchor(Alignment.TopRight, -36, 30, 320, 280);
        buttons.AddButton(EButtonColor.Gray, () => ScriptLocalization.Button_Skip, Skip, style: Theme.Number);
        buttons.AddButton(EButtonColor.Red, () => ScriptLocalization.Tutor_End, Complete, style: Theme.Number);
    }
}
