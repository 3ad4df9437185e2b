using System.Numerics;

namespace Platform;

public interface IPressed { void OnPressed(PointerInfo pointer); }

/// <summary>Comes to the object that the press began on, wherever the pointer is by then.</summary>
public interface IReleased { void OnReleased(PointerInfo pointer); }

/// <summary>Pressed and released over the same object.</summary>
public interface IClicked { void OnClicked(PointerInfo pointer); }

public interface IExited { void OnExited(PointerInfo pointer); }

/// <summary>An object that listens to any part of a drag takes the whole of it.</summary>
public interface IDragReceiver;

public interface IDragBegun : IDragReceiver { void OnDragBegun(PointerInfo pointer); }

public interface IDragged : IDragReceiver { void OnDragged(PointerInfo pointer); }

public interface IDragEnded : IDragReceiver { void OnDragEnded(PointerInfo pointer); }

public interface IWheeled { void OnWheeled(PointerInfo pointer); }

/// <summary>The pointer came over the object or something below it.</summary>
interface IEntered { void OnEntered(PointerInfo pointer); }

/// <summary>Receives drags in some directions only; others go on to the objects above it.</summary>
interface IDragChooser { bool TakesDrag(Vector2 way); }
