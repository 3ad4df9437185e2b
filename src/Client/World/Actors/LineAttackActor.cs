using System.Numerics;
using Game.Presets;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Worlds;

/// <summary>A beam or a lash, from <see cref="Actor.Position"/> to <see cref="Target"/>.</summary>
public sealed class LineAttackActor : Actor
{
    const float PlaceholderHeight = 0.5f, ShortestStep = 1e-5f;

    [Inject] readonly BulletsPreset bulletsPreset = null!;
    [Inject] readonly World world = null!;

    LineAttackComponent? view;

    public int BulletId { get; set; }
    public float Width { get; set; }
    public float Length { get; set; }
    public Point2F Target { get; set; }

    /// <summary>Ticks until it strikes.</summary>
    public int Delay { get; set; }

    public override LevelActorComponent? ActorComponent => view;

    protected override void OnInitialized()
    {
        view = CreateView();
        view?.Set(Width, Length, EndInRoom(), ToSecond(Delay), Roots.WorldToScene);
    }

    protected override void OnPositionChanged()
    {
        if (view == null)
            return;

        var place = ToScene(Position, view.Transform.LocalPosition.Y);
        if (Vector3.DistanceSquared(place, view.Transform.LocalPosition) > ShortestStep)
            view.TargetRotation = GetQuaternionByPosition(Target);
        view.TargetPosition = place;
    }

    protected override void OnShow() => view?.IsVisible = true;

    protected override void OnHide() => view?.IsVisible = false;

    protected override void OnDelete(DeleteOutput output)
    {
        view?.FadeOut();
        view = null;
    }

    /// <summary>The engine's line goes on behind the walls; it is drawn only as far as them.</summary>
    Point2F EndInRoom()
    {
        var size = world.LevelDescription.Size;
        var share = MathF.Min(ShareInside(Position.X, Target.X, size.X), ShareInside(Position.Y, Target.Y, size.Y));
        return new Point2F(float.Lerp(Position.X, Target.X, share), float.Lerp(Position.Y, Target.Y, share));

        static float ShareInside(float from, float to, float length) => from == to ? 1 : Math.Clamp((Math.Clamp(to, 0, length) - from) / (to - from), 0, 1);
    }

    LineAttackComponent? CreateView()
    {
        if (Descriptions.GetBullet(BulletId) is not { } bullet)
            return Placeholder($"Could not find line attack with ID:{BulletId}");
        if (string.IsNullOrEmpty(bullet.View))
            return Placeholder($"Bullet View is Null bulletId: {bullet.Id}");
        if (!bulletsPreset.TryGetLineAttackByView(bullet.View, out var template))
        {
            Log.Write(LogType.Error, "No such View in bullet preset: " + bullet.View);
            return null;
        }

        if (bulletsPreset.TryGetAudioIdByView(bullet.View, out var sound, out _))
            BattleSounds.Play(sound, Position.X);
        return Factory.Instantiate(template, ToScene(Position, template.Transform.LocalPosition.Y), Quaternion.Identity, Roots.Projectiles);
    }

    MeshLineAttackComponent Placeholder(string error)
    {
        Log.Write(LogType.Error, error);
        var rod = Roots.Projectiles.AddChild("LineAttack", ToScene(Position, PlaceholderHeight)).Object;
        rod.Add(new ShapeRenderer { Shape = Shape.Cylinder });
        return rod.Add<MeshLineAttackComponent>();
    }
}
