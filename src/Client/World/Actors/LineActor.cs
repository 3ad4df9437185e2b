using System.Numerics;
using Game.Presets;
using Game.UI.Base.Components;
using Game.Worlds.Components;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

/// <summary>The line along which an enemy aims, and the sign over that enemy.</summary>
public sealed class LineActor : Actor
{
    /// <summary>Low, since many enemies aim at the same time.</summary>
    const float WarningVolume = 0.45f;

    static readonly Vector3 iconOffset = new(0, 1.2f, 0);

    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly MiscWorldEffectsPreset miscEffects = null!;
    [Inject] readonly TrajectoryLinesPreset linesPreset = null!;

    FollowTargetComponent? line;
    MonoPoolItem? icon;
    bool waitsForBeam;
    Point2F from, to;

    /// <summary>Where the enemy stood when it began to aim; the sign stays there.</summary>
    public Point2F ParentTransform { get; set; }

    public int TrajectoryLineId { get; set; }

    /// <summary>The actor that aims.</summary>
    public Actor Owner { get; set; } = null!;

    /// <summary>The aim is over, and the line stays until its beam burns.</summary>
    public bool IsWaiting { get; private set; }

    public override LevelActorComponent? ActorComponent => line;

    public void Update(Point2F from, Point2F to)
    {
        (this.from, this.to) = (from, to);
        line?.Draw(ToScene(from), ToScene(to));
        icon?.Transform.PlaceOver(ToScene(ParentTransform), Roots.CurrentCamera, uiRoots.UICamera, iconOffset);
    }

    /// <summary>The aim is over. False when the line ends with it.</summary>
    public bool TryWait() => IsWaiting = waitsForBeam && !IsWaiting && !Owner.Lifetime.IsTerminated;

    /// <summary>The aim will be given up: then the line ends with it.</summary>
    public void ExpectNoBeam() => waitsForBeam = false;

    /// <summary>Whether a beam from there to there burns along it.</summary>
    public bool IsUnder(Point2F start, Point2F end)
    {
        const float sameDirection = 0.999f;
        var (line, beam) = (Direction(from, to), Direction(start, end));
        return Vector2.Dot(line, beam) > sameDirection && MathHelpers.Distance(from, start) < 0.1f;

        static Vector2 Direction(Point2F from, Point2F to) => Vector2.Normalize(new Vector2(to.X - from.X, to.Y - from.Y));
    }

    protected override void OnInitialized()
    {
        IsWaiting = false;
        var view = Descriptions.DescriptionsProvider.GetTrajectoryLine(TrajectoryLineId)?.View;
        var template = linesPreset.TryGet(view, out var item) ? item.Prefab.Asset : null;
        waitsForBeam = item?.WaitsForBeam == true;
        if (template != null || miscEffects.TryGetObject(MiscWorldEffectKind.FollowTarget, out template))
            line = (FollowTargetComponent)Factory.Instantiate(template, ToScene(Position), Quaternion.Identity, Roots.Projectiles);
        if (miscEffects.TryGetObject(MiscWorldEffectKind.TargetIcon, out var iconTemplate))
            icon = Factory.Instantiate(iconTemplate, uiRoots.Menu);
        BattleSounds.Play(AudioId.CountDown, Position.X, WarningVolume);
    }

    protected override void OnShow() => SetVisible(true);

    protected override void OnHide() => SetVisible(false);

    protected override void OnDelete(DeleteOutput output)
    {
        line?.Dispose();
        line = null;
        icon?.Dispose();
        icon = null;
    }

    void SetVisible(bool isVisible)
    {
        line?.IsVisible = isVisible;
        icon?.SetActive(isVisible);
    }
}
