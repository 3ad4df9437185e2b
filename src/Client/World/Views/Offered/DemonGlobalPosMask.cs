using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: tells all materials how deep in the room it stands.</summary>
public sealed class DemonGlobalPosMask : Component
{
    public Vector3 CenterPosition { get; private set; }

    protected override void OnEnabled()
    {
        CenterPosition = Transform.Position;
        Material.SetGlobal("_DemonPos", CenterPosition.Z);
    }
}
