using Platform;

namespace Game.UI;

/// <summary>A part of a view that shows its data for as long as a lifetime that it is given.</summary>
public abstract class ALifetimeInitializeBindableBehaviour : APropertyBindableBehaviour
{
    Lifetime.Definition? definition;

    public Lifetime? Lifetime => definition?.Lifetime;

    /// <summary>Begins anew inside another lifetime. False if that lifetime has ended or is the present one.</summary>
    public bool SetLifetime(Lifetime lifetime)
    {
        if (lifetime.IsTerminated)
        {
            Log.Write(LogType.Warning, "Try to init terminated Lifetime", this);
            return false;
        }

        if (definition is { IsTerminated: false } && definition.ParentId == lifetime.Id)
            return false;

        definition?.Terminate();
        definition = lifetime.DefineNested();
        definition.Lifetime.AddAction(MakeBindUnready);
        OnLifetimeInitialized();
        return true;
    }

    public void ResetDefinition() => definition?.Terminate();

    public override void Reset()
    {
        ResetDefinition();
        base.Reset();
    }

    /// <summary>The lifetime is there: fill in the data here.</summary>
    protected abstract void OnLifetimeInitialized();

    protected override void OnDisabled() => MakeBindUnready();

    protected override void OnDestroyed()
    {
        ResetDefinition();
        base.OnDestroyed();
    }
}
