using System.Numerics;

namespace Platform;

/// <summary>What a pointer does. Positions are window pixels from the bottom left. The mouse is pointer 0, and so is the first finger.</summary>
public sealed class PointerInfo
{
    public int Id { get; init; }
    public Vector2 Position { get; set; }

    /// <summary>The way since the event before.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressedAt { get; set; }

    /// <summary>Notches of the wheel, up and to the right.</summary>
    public Vector2 Wheel { get; set; }

    public Camera? Camera { get; set; }

    /// <summary>The top object under the pointer.</summary>
    public SceneObject? Entered { get; set; }

    public PointerInfo Copy() => (PointerInfo)MemberwiseClone();
}

public interface IPressed { void OnPressed(PointerInfo pointer); }

/// <summary>Comes to whatever was pressed, wherever the pointer is by then.</summary>
public interface IReleased { void OnReleased(PointerInfo pointer); }

/// <summary>Pressed and released over the same object.</summary>
public interface IClicked { void OnClicked(PointerInfo pointer); }

public interface IExited { void OnExited(PointerInfo pointer); }

public interface IDragBegun { void OnDragBegun(PointerInfo pointer); }

public interface IDragged { void OnDragged(PointerInfo pointer); }

public interface IDragEnded { void OnDragEnded(PointerInfo pointer); }

public interface IWheeled { void OnWheeled(PointerInfo pointer); }

/// <summary>The pointer came over the object or something below it.</summary>
interface IEntered { void OnEntered(PointerInfo pointer); }

/// <summary>Receives drags in some directions only; others go on to the objects above it.</summary>
interface IDragChooser { bool TakesDrag(Vector2 way); }

/// <summary>All pointer events of its object as something to listen to. An event without listeners goes on to the objects above.</summary>
public sealed class PointerEvents : Component, IPressed, IReleased, IClicked, IExited, IDragBegun, IDragged, IDragEnded, IWheeled
{
    public UiEvent<PointerInfo> Pressed { get; } = new();
    public UiEvent<PointerInfo> Released { get; } = new();
    public UiEvent<PointerInfo> Clicked { get; } = new();
    public UiEvent<PointerInfo> Exited { get; } = new();
    public UiEvent<PointerInfo> DragBegun { get; } = new();
    public UiEvent<PointerInfo> Dragged { get; } = new();
    public UiEvent<PointerInfo> DragEnded { get; } = new();
    public UiEvent<PointerInfo> Wheeled { get; } = new();

    void IPressed.OnPressed(PointerInfo pointer) => Pressed.Raise(pointer);
    void IReleased.OnReleased(PointerInfo pointer) => Released.Raise(pointer);
    void IClicked.OnClicked(PointerInfo pointer) => Clicked.Raise(pointer);
    void IExited.OnExited(PointerInfo pointer) => Exited.Raise(pointer);
    void IDragBegun.OnDragBegun(PointerInfo pointer) => DragBegun.Raise(pointer);
    void IDragged.OnDragged(PointerInfo pointer) => Dragged.Raise(pointer);
    void IDragEnded.OnDragEnded(PointerInfo pointer) => DragEnded.Raise(pointer);
    void IWheeled.OnWheeled(PointerInfo pointer) => Wheeled.Raise(pointer);

    /// <summary>Whether somebody listens to the kind of event.</summary>
    internal bool Listens(Type receiver) =>
        receiver == typeof(IPressed) ? Pressed.HasListeners
        : receiver == typeof(IReleased) ? Released.HasListeners
        : receiver == typeof(IClicked) ? Clicked.HasListeners
        : receiver == typeof(IExited) ? Exited.HasListeners
        : receiver == typeof(IWheeled) ? Wheeled.HasListeners
        : DragBegun.HasListeners || Dragged.HasListeners || DragEnded.HasListeners;
}
