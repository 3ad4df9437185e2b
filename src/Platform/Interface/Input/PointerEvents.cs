namespace Platform;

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
