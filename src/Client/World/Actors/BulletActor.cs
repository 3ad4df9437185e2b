using System.Numerics;
using Game.Presets;
using Game.UI;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Worlds;

/// <summary>
/// Something that flies. What the player's weapon shoots carries elements and sticks where it misses; all else ends in an explosion. These
/// actors are pooled: nothing that outlasts a bullet may look at its actor, which by then is another bullet.
/// </summary>
public sealed class BulletActor : Actor
{
    const float RotationSpeed = 2, PlaceholderHeight = 0.5f;

    /// <summary>A step of a smaller squared length tells no direction.</summary>
    const float ShortestStep = 1e-5f;

    [Inject] readonly BulletsPreset bulletsPreset = null!;
    [Inject] readonly VFXPreset vfxPreset = null!;
    [Inject] readonly WorldTimeController time = null!;
    [Inject] readonly World world = null!;
    [Inject] readonly IHealthBar? healthBar = null;

    readonly List<DamageAbility> abilities = [];
    LevelBulletComponent? view;
    BulletDescription bullet = null!;
    WeaponDescription? weapon;
    float pathDistance, height;
    bool isLaunchedAside;

    public int BulletId { get; set; }
    public Point2F TargetPosition { get; set; }

    /// <summary>The point at which the bullet was aimed.</summary>
    public Point2F ExactTargetPosition { get; set; }

    public bool IsFire { get; set; }
    public bool IsFreeze { get; set; }
    public bool IsLightning { get; set; }
    public bool IsPoison { get; set; }

    public override LevelActorComponent? ActorComponent => view;

    bool IsPlayerBullet => weapon?.Levels[0].BulletId == BulletId;

    /// <summary>Its elements; the list is the actor's own.</summary>
    public List<DamageAbility> GetBulleDamageAbility()
    {
        abilities.Clear();
        if (IsFire)
            abilities.Add(DamageAbility.Fire);
        if (IsFreeze)
            abilities.Add(DamageAbility.Freeze);
        if (IsLightning)
            abilities.Add(DamageAbility.Lightning);
        if (IsPoison)
            abilities.Add(DamageAbility.Poison);
        return abilities;
    }

    /// <summary>Lets it show first where its shooter is seen, and fly to its target from there.</summary>
    public void LaunchFrom(Vector3 point)
    {
        view?.LaunchFrom(point);
        isLaunchedAside = true;
    }

    /// <summary>Shows that an ability of the hero slows it down.</summary>
    public void ShowSlowed()
    {
        if (view != null && vfxPreset.TryGetObject(VisualEffects.SlowedShot, out var template))
            Factory.Instantiate(template, view.Transform).Transform.LocalPosition = Vector3.Zero;
    }

    protected override void OnInitialized()
    {
        bullet = Descriptions.GetBullet(BulletId)!;
        if (string.IsNullOrEmpty(bullet.View))
            Log.Write(LogType.Error, $"Bullet View is Null bulletId: {bullet.Id}");

        var way = ToScene(ExactTargetPosition) - ToScene(Position);
        pathDistance = way.Length();
        isLaunchedAside = false;
        view = CreateView(Along(way));
        view.Transform.LocalScale = Vector3.One;
        view.RotationSpeed = RotationSpeed;

        weapon ??= FindPlayerWeapon();
        if (IsPlayerBullet)
        {
            view.SetBulletEffect(GetBulleDamageAbility());
            if (weapon!.Type == WeaponType.Bow)
                ShowMuzzle(view.Transform);
        }
        else
            healthBar?.KeepUncovered(Lifetime, view.Transform);
        if (bulletsPreset.TryGetAudioIdByView(bullet.View, out var sound, out var volume))
            BattleSounds.Play(sound, Position.X, volume);
    }

    protected override void OnPositionChanged()
    {
        if (view == null)
            return;
        if (pathDistance > 0)
            height = view.Curve.At(Math.Clamp(1 - Vector3.Distance(ToScene(Position), ToScene(ExactTargetPosition)) / pathDistance, 0, 1));

        if (isLaunchedAside)
        {
            // Its speed is known from its first step on.
            isLaunchedAside = false;
            var ticks = pathDistance / Vector3.Distance(ToScene(PreviousPosition), ToScene(Position));
            view.FallIntoLineIn(ToSecond(Math.Max(1, (int)ticks)));
        }

        var target = ToScene(Position, height);
        var step = target - view.Transform.LocalPosition;
        if (step.LengthSquared() > ShortestStep)
            view.TargetRotation = Along(step);
        view.TargetPosition = target;
    }

    protected override void OnShow() => view?.IsVisible = true;

    protected override void OnHide() => view?.IsVisible = false;

    protected override void OnDelete(DeleteOutput output)
    {
        if (!IsPlayerBullet)
            Explode(output.Tick);
        if (view == null)
            return;

        if (IsPlayerBullet && !output.Hit && weapon!.Type != WeaponType.Boomerang)
            view.Stick(Descriptions.Constants.ArrowDestroyDelay);
        else
            view.Dispose();
        view = null;
    }

    static Quaternion Along(Vector3 way) =>
        Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()), 0);

    WeaponDescription? FindPlayerWeapon() =>
        Descriptions.GetWeapon(world.EngineConfiguration.PlayersDescription.First(player => player.PlayerIndex == world.PlayerIndex).Weapon.Id);

    LevelBulletComponent CreateView(Quaternion rotation)
    {
        if (bulletsPreset.TryGetBulletByView(bullet.View, out var template))
        {
            height = template.Curve.At(0);
            return Factory.Instantiate(template, ToScene(Position, height), rotation, Roots.Projectiles);
        }

        Log.Write(LogType.Error, $"Bullet view not found with id: {BulletId}");
        height = PlaceholderHeight;
        var ball = Roots.Projectiles.AddChild("Bullet", ToScene(Position, height)).Object;
        ball.Add(new ShapeRenderer { Shape = Shape.Sphere });
        return ball.Add(new LevelBulletComponent { Curve = new Curve(new CurveKey(0, height)) });
    }

    /// <summary>The flash stays where the arrow has left the bow.</summary>
    void ShowMuzzle(Transform arrow)
    {
        if (!vfxPreset.TryGetObject(VisualEffects.ArrowShooting, out var template))
            return;
        Factory.Instantiate(template, arrow.Position, arrow.Rotation, Roots.Projectiles).Dispose(template.Duration);
    }

    void Explode(int tick)
    {
        if (!bulletsPreset.TryGetExplosionByView(bullet.View, out var template))
        {
            Log.Exception(new ArgumentNullException(null, $"BulletsPreset Explosion not found or null by name:{bullet.View}, bulletId:{BulletId}"));
            return;
        }

        var explosion = Factory.Instantiate(template, ToScene(Position, template.PositionY), Quaternion.Identity, Roots.Projectiles);
        if (bullet.DamageDuration < 1)
        {
            explosion.Dispose(explosion.Duration);
            return;
        }

        time.ExecuteAt(tick + bullet.DamageDuration, () =>
        {
            explosion.KillParticles();
            explosion.Dispose(explosion.ParticleDeathDuration);
        });
    }
}
