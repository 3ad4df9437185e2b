using System.Numerics;
using Game.Controllers.States;
using Game.UI.Base.Components;
using Platform;

namespace Game.Tutorials;

/// <summary>Shows the tutorials' texts above all views, holds the battle meanwhile, and owns the one pointing hand.</summary>
public sealed class TutorialHintController : Controller
{
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly TutorialController tutorial = null!;

    /// <summary>The hints that were shown last; closed ones are removed with the next.</summary>
    readonly List<TutorialHintPopup> popups = [];

    Signal<bool> onTutorialPause = null!, onHintActivityChanged = null!;
    TutorialHandComponent? hand;
    Lifetime.Definition? latestArrow;
    int messageCounter;

    /// <summary>Each hint that closes lifts it, also while another one is open.</summary>
    public bool IsPause { get; private set; }

    public bool HasActiveMessage => messageCounter > 0;
    public bool AnimationIsPlaying => hand.Live() is { IsPlaying: true };
    public ISignalSubsribe<bool> OnTutorialPause => onTutorialPause;

    /// <summary>Fires with whether any hint is open.</summary>
    public ISignalSubsribe<bool> OnHintActivityChanged => onHintActivityChanged;

    /// <summary>Made when it is first needed; none once the tutorial is over.</summary>
    TutorialHandComponent? Hand => tutorial.TutorialIsActive ? hand ??= CreateHand() : null;

    /// <returns>Ending it closes the hint.</returns>
    public Lifetime.Definition ShowHintOverlay(TutorialHintData data)
    {
        var definition = Lifetime.DefineNested("hint");
        var popup = Create<TutorialHintPopup>(TutorialHintPopup.Path);
        popups.RemoveAll(other => other.Live() == null);
        popups.Add(popup);
        popup.Open(definition, data);
        CountHint(opened: true);
        definition.Lifetime.AddAction(() => CountHint(opened: false));
        return definition;
    }

    /// <summary>The hand taps on the element, and lets no other tap through, until the element goes or the definition is ended.</summary>
    public Lifetime.Definition? ShowArrowTillClosed(Element element)
    {
        if (Hand is not { } pointing)
            return null;

        var arrow = latestArrow = Lifetime.DefineNested("arrow");
        pointing.PlayTap(element);
        arrow.Lifetime.AddAction(() =>
        {
            // An earlier listener to this arrow's end may already have pointed at the next thing.
            if (latestArrow == arrow)
                HideHand();
        });
        element.Lifetime.AddDefinition(arrow);
        return arrow;
    }

    /// <summary>Points like <see cref="ShowArrowTillClosed"/>, but a click on the element ends it too.</summary>
    public Lifetime.Definition? ShowArrow(Element element)
    {
        var arrow = ShowArrowTillClosed(element);
        if (arrow != null)
            element.OnClick.Subscribe(arrow.Lifetime, _ => arrow.Terminate());
        return arrow;
    }

    public void PlayHandAnimation(HandAnimationType type, Vector2 centre, bool loop, bool lockInput) => Hand?.Play(type, centre, loop, lockInput);

    /// <summary>Hides the hand, but keeps the input locked if it is.</summary>
    public void HideHand() => hand.Live()?.Hide();

    /// <summary>Only taps on the element that the hand points at reach the interface.</summary>
    public void Lock() => Hand?.SetLockImageEnable(true);

    public void Unlock() => hand.Live()?.SetLockImageEnable(false);

    protected override void OnPreinitialize()
    {
        onTutorialPause = new(Lifetime);
        onHintActivityChanged = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        stateManager.SubscribeOnEnter(Lifetime, GameState.Tutorial, Unlock);
        tutorial.OnTutorialFinished.Subscribe(Lifetime, DestroyHand);
    }

    protected override void OnDispose()
    {
        // A hint that closed with its animation would call its OnClose after a restart, when the script behind it is gone.
        popups.ForEach(popup => Scene.Destroy(popup.Live()?.Object));
        DestroyHand();
    }

    T Create<T>(string path) where T : Component
    {
        var made = Scene.Create(Resources.BuiltIn.Load<T>(path)!, uiRoots.Overlay);
        ((UiRect)made.Transform).Fill();
        return made;
    }

    TutorialHandComponent CreateHand()
    {
        var made = Create<TutorialHandComponent>(TutorialHandComponent.Path);
        made.Init(uiRoots);
        return made;
    }

    void DestroyHand() => Scene.Destroy(hand.Live()?.Object);

    void CountHint(bool opened)
    {
        messageCounter += opened ? 1 : -1;
        onHintActivityChanged.Fire(HasActiveMessage);
        IsPause = opened;
        onTutorialPause.Fire(IsPause);
    }
}
