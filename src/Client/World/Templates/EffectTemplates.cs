using System.Numerics;
using Game.Presets;
using Game.Worlds.Components;
using Platform;
using Platform.Effects;
using static Game.Worlds.ViewTemplates.ViewTemplate;

namespace Game.Worlds.ViewTemplates;

/// <summary>Makes pooled views of the effects in <c>content/effects</c>.</summary>
static class EffectTemplates
{
    /// <summary>How long an effect's particles take to go out, once they were stopped.</summary>
    const float FadeSeconds = 0.1f;

    const float OrbitHeight = 0.5f;

    public static LevelEffectReference Effect(string name, float height = 0, AudioId sound = AudioId.None) =>
        new(Of(name, seconds => new LevelEffectComponent { Seconds = seconds, PositionY = height, Sound = sound, ParticleDeathDuration = FadeSeconds }));

    public static LevelEffectReference FlashBridge(string name) =>
        new(Of(name, seconds => new FlashBridgeComponent { Seconds = seconds, Sound = AudioId.ElectricChain }));

    public static LevelEffectReference ScalableExplosion(string name) =>
        new(Of(name, seconds => new ScalableExplosionComponent { Seconds = seconds, AutoDestroy = true, Sound = AudioId.Explosion }));

    public static WeaknessEffectReference WeaknessEffect(string name, AudioId sound) =>
        new(Of(name, seconds => new WeaknessEffectComponent { Seconds = seconds, CurrentSound = sound }));

    public static MonoPoolItemReference Marker(string name) => new(Of(name, _ => new TargetEffectComponent()));

    /// <param name="reach">How far beyond its place it shows. The engine puts a sword in the hero's middle, and turns it about its hilt.</param>
    public static CircleAbilityEffectReference Orbiting(string name, float reach = 0) => new(RegisterPooled(PathOf(name), () =>
    {
        var root = new SceneObject(name);
        root.Transform.AddEffect(name).Transform.LocalPosition = new Vector3(0, OrbitHeight, reach);
        return root.Add<CircleAbilityEffectComponent>();
    }));

    /// <param name="create">Is told how long the effect lasts; 0 for one that stays.</param>
    public static string Of(string name, Func<float, LevelActorComponent> create) => RegisterPooled(PathOf(name), () =>
    {
        var seconds = EffectBook.Standard.SecondsOf(name);
        return EffectBook.Standard.Make(name).Add(create(float.IsFinite(seconds) ? seconds : 0)).WithEffects();
    });

    static string PathOf(string name) => $"Effects/{name}";
}
