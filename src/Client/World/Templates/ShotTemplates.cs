using System.Numerics;
using Game.Presets;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Platform;
using Platform.Effects;
using static Game.Worlds.ViewTemplates.ViewTemplate;

namespace Game.Worlds.ViewTemplates;

/// <summary>Bullets, beams and the lines that announce them.</summary>
static class ShotTemplates
{
    /// <summary>The height of the bow: an arrow leaves it without a step.</summary>
    const float Height = 0.62f;

    const float LobHeight = 2.6f, ModelSize = 1.25f, WhirlSeconds = 0.3f;

    /// <summary>Where a hero holds what she shoots, seen from her middle.</summary>
    static readonly Vector3 hand = new(0.42f, 0.1f, 0.55f);

    static readonly (DamageAbility Element, string Effect)[] elements =
    [
        (DamageAbility.Fire, "shot-fire"), (DamageAbility.Freeze, "shot-freeze"), (DamageAbility.Lightning, "shot-lightning"),
        (DamageAbility.Poison, "shot-poison"),
    ];

    static readonly AnimatorPlan whirl = AnimatorPlan.Of(
        [new Clip("Idle", WhirlSeconds, static (thing, time) => thing.Transform.LocalEuler = new Vector3(0, time / WhirlSeconds * 360, 0)) { Loops = true }]);

    public enum Flight { Straight, Whirling, Lobbed }

    /// <param name="isOfWeapon">A hero's weapon shoots it, and may give it elements.</param>
    public static LevelBulletReference Bullet(string model, string trail, Flight flight, bool isOfWeapon = false) =>
        new(RegisterPooled($"Bullets/{model}", () =>
    {
        var root = new SceneObject(model).Transform;
        var body = root.AddChild("Body");
        var figure = body.AddModel(model, ModelSize);
        body.AddEffect(trail);
        if (flight == Flight.Lobbed)
            root.AddEffect("shot-shadow").Add(new LevelBulletShadowComponent());

        return root.Object.Add(new LevelBulletComponent
        {
            Curve = flight == Flight.Lobbed ? new(new(0, Height, 0, 2 * LobHeight), new(0.5f, LobHeight), new(1, 0.2f, -2 * LobHeight))
                : new(new CurveKey(0, Height)),
            Body = body,
            LaunchOffset = isOfWeapon ? hand : Vector3.Zero,
            Animator = flight == Flight.Straight ? null : figure.Object.Add(new Animator { Plan = whirl }),
            BuletEffects = isOfWeapon ? [.. elements.Select(one => new BuletEffectObject(one.Element, body.AddEffect(one.Effect, isActive: false)))] : [],
        }).WithEffects();
    }));

    public static LevelExplosionReference Explosion(string effect) =>
        new(EffectTemplates.Of(effect, seconds => new LevelExplosionComponent { Seconds = seconds, PositionY = Height }));

    public static LineAttackReference Beam(string effect) => new(RegisterPooled($"Beams/{effect}", () =>
    {
        var root = new SceneObject(effect);
        var body = root.Transform.AddChild("Body");
        var beam = body.AddEffect(effect, isActive: false);
        return root.Add(new LineRendererLineAttackComponent
        {
            HideObject = body.Object,
            Beam = beam.Get<Effect>()!,
            Lines = beam.All<Line>(),
            StartPointOffset = 0.4f,
        }).WithEffects();
    }));

    public static MonoPoolItemReference AimLine(string view) => new(RegisterPooled($"AimLines/{view}", () =>
    {
        var root = new SceneObject(view);
        return root.Add(new FollowTargetComponent { Line = root.Transform.AddEffect($"line-{view}").Get<Effect>() });
    }));
}
