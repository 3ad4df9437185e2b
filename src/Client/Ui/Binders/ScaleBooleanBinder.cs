using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>One scale for true, another for false.</summary>
public sealed class ScaleBooleanBinder : AValueBinder<bool>
{
    public Transform? TargetTransform { get; init; }
    public Vector3 True { get; init; }
    public Vector3 False { get; init; }

    protected override void Show(bool value) => TargetTransform.Live()?.LocalScale = value ? True : False;
}
