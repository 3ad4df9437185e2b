using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Offered to templates: turns an object to a rotation in the world.</summary>
public sealed class RotationBinder : AElementBinder<Transform, Quaternion>
{
    protected override void Show(Quaternion value) => Element.Rotation = value;
}
