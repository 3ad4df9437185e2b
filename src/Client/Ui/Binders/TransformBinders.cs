using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>The rotation in the world.</summary>
public sealed class RotationBinder : AElementBinder<Transform, Quaternion>
{
    protected override void Show(Quaternion value) => Element.Rotation = value;
}

/// <summary>One scale for true, another for false.</summary>
public sealed class ScaleBooleanBinder : AValueBinder<bool>
{
    public Transform? TargetTransform { get; init; }
    public Vector3 True { get; init; }
    public Vector3 False { get; init; }

    protected override void Show(bool value) => TargetTransform.Live()?.LocalScale = value ? True : False;
}
