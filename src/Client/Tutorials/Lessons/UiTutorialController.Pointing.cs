using Game.UI.Views;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Tutorials;

public abstract partial class UiTutorialController
{
    /// <summary>The time that a window has to arrive before the hand does.</summary>
    const float SettleSeconds = 0.4f;

    /// <summary>A tap that has had no effect for this long counts as lost.</summary>
    const float RetrySeconds = 2;

    [Inject] readonly Game game = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly ElementProviderController elements = null!;
    [Inject] readonly ElementCache cache = null!;
    [Inject] readonly TutorialHintController hints = null!;

    /// <summary>The pointer that shows now.</summary>
    Lifetime.Definition? pointer;

    protected TutorialHintController Hints => hints;

    /// <summary>Points at the element in place of what was pointed at. The pointer ends with a tap, with the element, or when it is replaced.</summary>
    /// <param name="then">Runs in the frame after the pointer has ended, for whichever of these reasons.</param>
    /// <param name="hint">Shows while the pointer does.</param>
    protected Lifetime.Definition? Highlight(Element? element, Action? then = null, TutorialHintData? hint = null)
    {
        if (element is not { Lifetime.IsTerminated: false })
        {
            Log.Write(LogType.Warning, "try show element, but is NULL");
            hints.Unlock();
            return null;
        }

        KillDefinitions();
        var shown = pointer = hints.ShowArrow(element);
        shown?.Lifetime.AddAction(() =>
        {
            var isTapped = Interface.LastClick == Clock.RealNow;

            // Not at once: pointers also end when the program does, and that must not save a step.
            FrameLoop.Post(() =>
            {
                if (ListenersLifetime.IsTerminated)
                    return;

                // When the window's size changes, a list makes its cards anew. Then nobody has tapped, and the same card is back by now.
                if (!isTapped && pointer == shown && element.ElementComponent.Element is { Lifetime.IsTerminated: false } again && again != element)
                    Highlight(again, then, hint);
                else
                    then?.Invoke();
            });
        });
        if (hint != null)
            shown?.Lifetime.AddDefinition(hints.ShowHintOverlay(hint));
        return shown;
    }

    /// <summary>Highlights the control of a type, at once or when it has appeared.</summary>
    protected void Highlight(ElementType type, Action? then = null)
    {
        if (GetCached(type) is { } element)
            Highlight(element, then);
        else
            FindElementInCourotine(type, found => Highlight(found, then));
    }

    /// <summary>Points and shows a hint, which goes with the pointer.</summary>
    protected void FocusAndShowHint(Element element, TutorialHintData hint, Action? then = null) => Highlight(element, then, hint);

    /// <summary>For a button that asks the server: points at it, and again whenever a tap had no effect.</summary>
    protected void HighlightUntil(ElementType type, Func<bool> isDone, Action? then = null, TutorialHintData? hint = null)
    {
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            while (true)
            {
                yield return Wait.While(() => !isDone() && GetCached(type) is not { IsUsable: true });
                if (isDone())
                    break;

                var shown = Highlight(GetCached(type), hint: hint);
                yield return Wait.While(() => !isDone() && shown is { IsTerminated: false });
                shown?.Terminate();

                var retryTime = Clock.Now + RetrySeconds;
                yield return Wait.While(() => !isDone() && Clock.Now < retryTime);
            }

            then?.Invoke();
        }
    }

    /// <summary>Waits until a control of the type is there and can be seen.</summary>
    protected void FindElementInCourotine(ElementType type, Action<Element> action) => Run(Await(() => GetCached(type), action));

    /// <summary>Waits until the first card of a kind is in the inventory.</summary>
    protected void FindCard(EquipmentType kind, Action<Element> action) => Run(Await(
        () => Array.Find(elements.Elements, element => element.Type == ElementType.MenuHeroEquipmentWindowDetailSelectedItemChooseSlot
            && element.Object.Get<EquipmentItem>()?.EquipmentType == kind),
        action));

    protected bool IsShown(ElementType type) => GetCached(type) != null;

    protected void Delay(float seconds, Action action) => After(Wait.Seconds(seconds), action);

    protected void When(Func<bool> condition, Action action) => After(Wait.While(() => !condition()), action);

    /// <summary>The cache forgets a type when any of its elements goes, as the spare cards of a row do at once.</summary>
    Element? GetCached(ElementType type) => cache[type] ?? elements.Get(type);

    /// <summary>Ends the pointer, and its hint with it.</summary>
    void KillDefinitions() => pointer?.Terminate();

    void Run(IEnumerator<Wait> routine)
    {
        if (!ListenersLifetime.IsTerminated)
            game.StartCoroutine(routine, ListenersLifetime);
    }

    void After(Wait wait, Action action)
    {
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return wait;
            action();
        }
    }

    IEnumerator<Wait> Await(Func<Element?> find, Action<Element> action)
    {
        do
        {
            yield return Wait.While(() => preloader.IsOpen || find() == null);
            yield return Wait.Seconds(SettleSeconds);
        }
        while (find() == null);

        action(find()!);
    }
}
