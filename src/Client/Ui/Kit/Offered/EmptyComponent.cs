using Platform;

namespace Game.UI;

/// <summary>Offered to templates: an owner for routines, which end with it. It does nothing itself.</summary>
public sealed class EmptyComponent : Component
{
    protected override void OnDestroyed() => StopRoutines();
}
