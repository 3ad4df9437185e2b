using Game.Controllers.States;
using Game.Tutorials;
using Platform;

namespace Game.UI.Base.Controllers;

/// <summary>Only the lobby's map uses more than one finger: no window may be open, and the tutorial must be over.</summary>
public sealed class UIMultitouchController : Controller
{
    [Inject] readonly UIOpenWindowsHandler uiOpenWindowsHandler = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly TutorialController tutorial = null!;

    bool canUseMultitouch;

    public void SetMultitouchEnable(bool enable)
    {
        if (canUseMultitouch != enable)
            Fingers.MultiTouch = canUseMultitouch = enable;
    }

    protected override void OnInitialize()
    {
        canUseMultitouch = Fingers.MultiTouch;
        uiOpenWindowsHandler.OnOpen.Subscribe(Lifetime, () => SetMultitouchEnable(false));
        uiOpenWindowsHandler.OnClose.Subscribe(Lifetime, () =>
        {
            if (!uiOpenWindowsHandler.HasOpenWindows)
                SetMultitouchEnable(stateManager.State.Is(GameState.Menu) && !tutorial.TutorialIsActive);
        });
        stateManager.SubscribeOnEnter(Lifetime, GameState.Menu, () => SetMultitouchEnable(!tutorial.TutorialIsActive));
        stateManager.SubscribeOnExit(Lifetime, GameState.Menu, () => SetMultitouchEnable(false));
    }
}
