using Platform;

namespace Game;

/// <summary>Offered to templates: some of the levels of graphics.</summary>
[Flags]
public enum QualityMask { Low = 2, Medium = 4, High = 8 }

/// <summary>Offered to templates: follows the level of graphics while it is enabled.</summary>
public abstract class QualityFollower : Component
{
    Lifetime.Definition? following;

    public abstract void Set(QualityLevel level);

    protected static bool Includes(QualityMask mask, QualityLevel level) => mask.HasFlag((QualityMask)(2 << (int)level));

    protected abstract QualityLevel LevelOf(QualityController quality);

    protected override void OnEnabled()
    {
        var quality = Game.Quality;
        following = Lifetime.Define(Lifetime.Eternal, Object.Name);
        quality.OnChange.Subscribe(following.Lifetime, () => Set(LevelOf(quality)));
        Set(LevelOf(quality));
    }

    protected override void OnDisabled() => following?.Terminate();
}

/// <summary>Offered to templates: shows each of some objects only at its levels.</summary>
public sealed class QualityBehaviourComponent : QualityFollower
{
    public Container[] Behaviours { get; init; } = [];

    public override void Set(QualityLevel level)
    {
        foreach (var (quality, target) in Behaviours)
            target.Live()?.Active = Includes(quality, level);
    }

    protected override QualityLevel LevelOf(QualityController quality) => quality.Level;

    public sealed record Container(QualityMask Quality, SceneObject? Target);
}

/// <summary>
/// Offered to templates: says for each level whether some renderers cast and receive shadows; at a level without an entry they stay as they are.
/// </summary>
public sealed class QualityShadowBehaviourComponent : QualityFollower
{
    public Container[] Behaviours { get; init; } = [];

    public override void Set(QualityLevel level)
    {
        foreach (var entry in Behaviours)
        {
            if (!Includes(entry.Quality, level) || entry.Renderer.Live() is not { } renderer)
                continue;

            renderer.CastsShadow = entry.Cast;
            renderer.ReceivesShadow = entry.Receive;
        }
    }

    protected override QualityLevel LevelOf(QualityController quality) => quality.ShadowLevel;

    public sealed record Container(QualityMask Quality, bool Cast, bool Receive, Renderer? Renderer);
}
