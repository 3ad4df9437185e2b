using Platform;

namespace Game.UI;

/// <summary>The base of what a preview shows. It is destroyed when the lifetime that it was given ends.</summary>
public class RawObjectController : APropertyBindableBehaviour
{
    public Lifetime? Lifetime { get; private set; }

    public virtual void Initialize(Lifetime lifetime, Action? onObjectLoaded) => Initialize(lifetime);

    public virtual void Initialize(Lifetime lifetime)
    {
        Lifetime = lifetime.DefineNested().Lifetime;
        Lifetime.AddAction(() => Scene.Destroy(Object));
    }

    public virtual void Rebuild() => MakeBindReadyAndRebindAll();
}
