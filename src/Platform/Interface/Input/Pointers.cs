using System.Numerics;

namespace Platform;

/// <summary>
/// Turns where the pointers are into events for the elements under them. What the host reports waits here until the interface's turn
/// in the frame, in the order it came.
/// </summary>
static class Pointers
{
    /// <summary>How far a pointer moves, in pixels, before it drags.</summary>
    const float DragDistance = 10;

    internal sealed class State(int id)
    {
        public readonly PointerInfo Info = new() { Id = id };

        /// <summary>The object that the press began on, and those that get the release, the click and the drag.</summary>
        public SceneObject? Hit, Pressed, Clicks, Drags;

        /// <summary>The object that the last click was for.</summary>
        public SceneObject? LastClicked;

        /// <summary>The quick presses at one place.</summary>
        public QuickPresses Presses;

        /// <summary>The button that now lies where the last press was, and since when.</summary>
        public (Button? Button, float Since) Next;

        /// <summary>The button that the last press was for, unless the button came as a surprise.</summary>
        public Button? Meant;

        public bool IsDown, HasDragged;
    }

    readonly record struct Change(int Id, Vector2 Position, bool? IsDown, Vector2 Wheel, bool HasLeft);

    static readonly List<State> states = [];
    static readonly List<Change> changes = [];

    /// <summary>What the wheel did in this frame where no element is, and where the pointer was.</summary>
    public static Vector2 SpareWheel { get; private set; }
    public static Vector2 SpareWheelAt { get; private set; }

    public static State? Find(int id)
    {
        foreach (var state in states)
            if (state.Info.Id == id)
                return state;
        return null;
    }

    public static void Report(int id, Vector2 position, bool? isDown = null, Vector2 wheel = default, bool hasLeft = false) =>
        changes.Add(new Change(id, position, isDown, wheel, hasLeft));

    public static void Reset()
    {
        states.Clear();
        changes.Clear();
    }

    /// <summary>Everything that was reported reaches the elements. While the interface is switched off it is dropped.</summary>
    public static void Run()
    {
        SpareWheel = Vector2.Zero;
        foreach (var state in states)
        {
            Watch(state);
            if (!Interface.TakesPointers)
                Forget(state);
        }

        for (var i = 0; i < changes.Count; i++)
        {
            var change = changes[i];
            var state = Find(change.Id);
            if (state == null)
                states.Add(state = new State(change.Id));
            if (Interface.TakesPointers)
                Follow(state, change);
            else
                Miss(state, change);
            if (change.HasLeft)
                states.Remove(state);
        }
        changes.Clear();
    }

    static void Follow(State state, Change change)
    {
        var info = state.Info;
        info.Delta = change.Position - info.Position;
        info.Position = change.Position;
        info.Wheel = change.Wheel;
        Look();

        if (change.IsDown == true && !state.IsDown)
            Press(state);
        else if (state.IsDown && info.Delta != Vector2.Zero)
            Drag(state);
        if (change.IsDown == false && state.IsDown)
        {
            // A button that has shrunk since its edge was pressed comes back under the pointer.
            LetGo(state);
            Look();
            Release(state);
        }
        if (change.Wheel != Vector2.Zero)
            Turn(info);

        void Look() => Enter(state, change.HasLeft ? null : DrawOrder.At(info.Position).FirstOrDefault()?.Object);
    }

    /// <summary>Tells the objects that the pointer has left and those that it has come to; an object that holds both is told nothing.</summary>
    static void Enter(State state, SceneObject? entered)
    {
        var before = state.Info.Entered.Live();
        state.Info.Entered = entered;
        if (entered != null)
            state.Info.Camera = Canvas.Above(entered.Transform)?.Camera;
        for (var left = before; left != null && !left.Transform.Holds(entered?.Transform); left = left.Transform.Parent?.Object)
            Interface.SendTo<IExited>(left, state.Info, static (receiver, p) => receiver.OnExited(p));
        for (var come = entered; come != null && !come.Transform.Holds(before?.Transform); come = come.Transform.Parent?.Object)
            Interface.SendTo<IEntered>(come, state.Info, static (receiver, p) => receiver.OnEntered(p));
    }

    /// <summary>The wheel goes to the innermost receiver that moves that way, else to the innermost.</summary>
    static void Turn(PointerInfo info)
    {
        if (info.Entered == null)
            (SpareWheel, SpareWheelAt) = (SpareWheel + info.Wheel, info.Position);
        var receiver = Interface.Receiver<IWheeled>(info.Entered, receiver => receiver is not IDragChooser chooser || chooser.TakesDrag(info.Wheel));
        Interface.Send<IWheeled>(receiver ?? info.Entered, info, static (receiver, p) => receiver.OnWheeled(p));
    }

    /// <summary>A press that reaches nothing still belongs to the quick clicks around it.</summary>
    static void Miss(State state, Change change)
    {
        state.Info.Position = change.Position;
        if (change.IsDown == true && !state.IsDown)
            Count(state, Interface.Receiver<IClicked>(DrawOrder.At(change.Position).FirstOrDefault()?.Object));
        state.IsDown = change.IsDown ?? state.IsDown;
    }

    /// <summary>Notices a button that comes to where the player has just pressed, and may go on pressing.</summary>
    static void Watch(State state)
    {
        if (state.Presses.MayGoOn && ButtonAt(state.Info.PressedAt) is var button && button != state.Next.Button)
            state.Next = (button, Clock.RealNow);
    }

    /// <summary>Also finds a button that is switched off: the player can see it and aim at it.</summary>
    static Button? ButtonAt(Vector2 pixel) => DrawOrder.At(pixel).FirstOrDefault()?.Object.Get<Button>(Platform.Find.Parents);

    static void Count(State state, SceneObject? target)
    {
        // A click earlier in this frame may have changed what is there.
        Watch(state);

        var info = state.Info;
        var isElsewhere = Vector2.Distance(info.Position, info.PressedAt) >= DragDistance;
        var button = ButtonAt(info.Position);

        // A player who aims anew, or has paused, has seen what is there.
        if (isElsewhere || !state.Presses.MayGoOn)
            state.Next = (button, float.MinValue);

        // A button that was pressed just now, and only covered meanwhile, is no surprise.
        info.IsSurprised = button != state.Meant && Clock.RealNow - state.Next.Since < Interface.SurpriseSeconds;
        state.Meant = info.IsSurprised ? null : button;
        state.Presses.Add(isElsewhere);
        info.Presses = state.Presses.Count;
        info.FirstPress = state.Presses.First;
        if (info.Presses == 1)
        {
            info.Clicks = 0;
            info.FirstTarget = target;
        }

        info.PressedAt = info.Position;
    }

    static void Press(State state)
    {
        var info = state.Info;
        state.IsDown = true;
        state.HasDragged = false;
        state.Drags = null;
        state.Hit = info.Entered;
        TextField.PressedOn(info.Entered);
        state.Clicks = Interface.Receiver<IClicked>(info.Entered);
        Count(state, state.Clicks);
        info.Clicks++;
        state.Pressed = Interface.Receiver<IReleased>(info.Entered);
        Interface.Send<IPressed>(info.Entered, info, static (receiver, p) => receiver.OnPressed(p));
    }

    static void Drag(State state)
    {
        var info = state.Info;
        var way = info.Position - info.PressedAt;
        if (!state.HasDragged)
        {
            if (way.Length() < DragDistance)
                return;

            state.HasDragged = true;
            state.Drags = Interface.Receiver<IDragReceiver>(state.Hit, receiver => receiver is not IDragChooser chooser || chooser.TakesDrag(way));
            if (state.Drags == null)
                return;

            // The object that takes the drag takes the press away from all others.
            if (state.Drags != state.Clicks)
                state.Clicks = null;
            if (state.Drags != state.Pressed)
                LetGo(state);
            Interface.SendTo<IDragBegun>(state.Drags, info, static (receiver, p) => receiver.OnDragBegun(p));
        }
        if (state.Drags.Live() is { } dragged)
            Interface.SendTo<IDragged>(dragged, info, static (receiver, p) => receiver.OnDragged(p));
    }

    static void Release(State state)
    {
        var info = state.Info;
        state.IsDown = false;
        var clicked = state.Clicks.Live() is { } target && Interface.Receiver<IClicked>(info.Entered) == target ? target : null;
        if (clicked != null && !HasComeUnderDoubleClick(state, clicked))
        {
            Interface.LastClick = Clock.RealNow;
            Interface.SendTo<IClicked>(clicked, info, static (receiver, p) => receiver.OnClicked(p));
        }

        if (state.Drags.Live() is { } dragged)
            Interface.SendTo<IDragEnded>(dragged, info, static (receiver, p) => receiver.OnDragEnded(p));
        state.Clicks = null;
        state.Drags = null;
    }

    /// <summary>
    /// The first click of a double click may open or move something; the second is not meant for what lies there now. Further clicks are meant, as
    /// those of a player who goes through the rows of a list.
    /// </summary>
    static bool HasComeUnderDoubleClick(State state, SceneObject clicked)
    {
        var before = state.LastClicked;
        state.LastClicked = clicked;
        return state.Info.Clicks == 2 && before != null && before != clicked;
    }

    /// <summary>Ends what a press has begun, as the interface was switched off meanwhile. The press means nothing any more, however long it lasts.</summary>
    static void Forget(State state)
    {
        LetGo(state);
        if (state.Drags.Live() is { } dragged)
            Interface.SendTo<IDragEnded>(dragged, state.Info, static (receiver, p) => receiver.OnDragEnded(p));
        state.Hit = null;
        state.Clicks = null;
        state.Drags = null;
        state.HasDragged = true;
    }

    static void LetGo(State state)
    {
        if (state.Pressed.Live() is { } pressed)
            Interface.SendTo<IReleased>(pressed, state.Info, static (receiver, p) => receiver.OnReleased(p));
        state.Pressed = null;
    }
}
