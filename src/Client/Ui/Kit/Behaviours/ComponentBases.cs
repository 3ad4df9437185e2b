using Platform;

namespace Game.UI;

public abstract class TransformBehaviour : Component
{
    public Transform transform => Transform;
}

/// <summary>A component on an element of the interface.</summary>
public abstract class RectTransformBehaviour : TransformBehaviour
{
    public UiRect rectTransform => (UiRect)Transform;
}
