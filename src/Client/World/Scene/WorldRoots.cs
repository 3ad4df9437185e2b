using System.Numerics;
using Game.Analytics;
using Game.Sessions;
using Game.Worlds.Components;
using Platform;

namespace Game.Worlds;

/// <summary>
/// The top of a battle's scene: the parents of all views, and the camera. The camera hangs on a point that follows the hero, and
/// rises and tilts as she leaves the start. The player chooses between two sets of its values.
/// </summary>
public sealed class WorldRoots : Component
{
    /// <summary>The layer of the scene that shows over the life bars: the numbers of hits.</summary>
    public static int TextLayer => Scene.LayerOf("BattleTexts");

    /// <summary>The middle of a room.</summary>
    public const float CentreX = 5.5f;

    const float FirstFollowSpeed = 10, FollowSpeed = 1.5f, FirstSeconds = 1;

    static readonly CameraRise longScreen = new(0.5f, 10, 0.7f, 10, 0.7f);
    static readonly CameraRise standardScreen = new(1, 8.5f, 0.6f, 12, 0.8f);
    static readonly CameraRise tabletScreen = new(1, 15, 0.45f, 15, 0.8f);
    static readonly CameraRise secondSet = new(1, 8, 0.2f, 10, 0.2f);

    [Inject] readonly UserModel userModel = null!;
    [Inject] readonly GameWorldControlProxy sets = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    float runningTime;

    public Camera CurrentCamera { get; private init; } = null!;

    /// <summary>Never draws. What it would see must stay inside the environment's corners, which gives the follow point its bounds.</summary>
    public Camera AnchorCamera { get; private init; } = null!;

    public Transform CameraFollowPoint { get; private init; } = null!;
    public CameraRetreat CameraRetreat { get; private init; } = null!;
    public BossCameraComponent BossCameraComponent { get; private init; } = null!;
    public Transform Enemies { get; private init; } = null!;
    public Transform Obstacles { get; private init; } = null!;
    public Transform Players { get; private init; } = null!;
    public Transform Projectiles { get; private init; } = null!;
    public Transform StartPlayerTransform { get; private init; } = null!;

    /// <summary>Where the follow point is heading.</summary>
    public Vector3 CameraTargetPosition { get; set; }

    /// <summary>Where the hero is.</summary>
    public Vector3 TargetPosition { get; set; }

    public WorldToScene WorldToScene { get; set; }

    /// <summary>The player's setting; true for the first set.</summary>
    public bool IsDefaultSet
    {
        get => userModel.CameraIsPerspective.Current;
        set
        {
            if (value == IsDefaultSet)
                return;

            userModel.CameraIsPerspective.Current = value;
            analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.CameraBtn, value ? "Perspective" : "Orthographic");
        }
    }

    public static SceneObject Build()
    {
        var root = new SceneObject("World");
        var followPoint = Child("CameraFollowPoint", root.Transform);
        var anchor = Child("AnchorCamera", root.Transform);
        anchor.LocalPosition = new(0, 16, -8);
        anchor.LocalEuler = new(55, 0, 0);
        var retreat = Child("Retreat", followPoint);
        var camera = Child("Camera", retreat).Object
            .Add(new Camera { FieldOfView = 60, Near = 1, Far = 80, Background = Colour.Parse("#3C4678"), Layers = ~(1 << TextLayer) });
        var enemies = Child(nameof(Enemies), root.Transform);
        var players = Child(nameof(Players), root.Transform);
        var start = Child("StartPlayer", root.Transform);
        start.LocalPosition = new(CentreX, 0, 0.5f);

        root.Add(new WorldRoots
        {
            CameraFollowPoint = followPoint,
            CurrentCamera = camera,
            CameraRetreat = retreat.Object.Add(new CameraRetreat { Camera = camera, Fighters = [players, enemies] }),
            AnchorCamera = anchor.Object.Add(new Camera { Enabled = false }),
            BossCameraComponent = BossCameraComponent.Create(root.Transform),
            Enemies = enemies,
            Obstacles = Child(nameof(Obstacles), root.Transform),
            Players = players,
            Projectiles = Child(nameof(Projectiles), root.Transform),
            StartPlayerTransform = start,
        });
        return root;
    }

    public void SwitchCamera() => IsDefaultSet = !IsDefaultSet;

    /// <summary>Puts the camera where it is heading, for the first frame of a world.</summary>
    public void SnapCamera()
    {
        runningTime = 0;
        MoveCamera(1);
    }

    public void UpdateTime(WorldTime time)
    {
        if (!Enabled)
            return;

        runningTime += time.DeltaTime;
        MoveCamera(Math.Min((runningTime <= FirstSeconds ? FirstFollowSpeed : FollowSpeed) * time.DeltaTime, 1));
    }

    void MoveCamera(float share)
    {
        var (height, depth, pitch, rise) = IsDefaultSet
            ? (sets.FirstSetYpos, sets.FirstSetZpos, sets.FirstSetXrot, RiseOfFirstSet())
            : (sets.SecondSetYpos, sets.SecondSetZpos, sets.SecondSetXrot, secondSet);
        var distance = Vector3.Distance(StartPlayerTransform.Position, TargetPosition);
        var camera = CurrentCamera.Transform;

        CameraFollowPoint.LocalPosition = Vector3.Lerp(CameraFollowPoint.LocalPosition, CameraTargetPosition, share);
        camera.LocalPosition = Vector3.Lerp(camera.LocalPosition, new(0, height + rise.Height(distance), depth), share);
        camera.LocalRotation = Quaternion.Lerp(camera.LocalRotation, Angles.Turn(new(pitch + rise.Pitch(distance), 0, 0)), share);
        CameraRetreat.Move(share);
    }

    // Asked at each step, since a window can change its shape.
    CameraRise RiseOfFirstSet() => CurrentCamera.Aspect switch
    {
        < SettingsHelper.StandardAspect => longScreen,
        < SettingsHelper.TabletAspect => standardScreen,
        _ => tabletScreen,
    };

    static Transform Child(string name, Transform parent)
    {
        var child = new SceneObject(name).Transform;
        child.SetParent(parent, keepWorld: false);
        return child;
    }

    /// <summary>What the hero's distance from the start adds to the camera's height and pitch.</summary>
    readonly record struct CameraRise(float DistanceOffset, float MaxValuePosition, float OffsetPosition, float MaxValueRotation, float OffsetRotation)
    {
        public float Height(float distance) => Math.Min(distance / DistanceOffset, MaxValuePosition) * OffsetPosition;

        public float Pitch(float distance) => Math.Min(distance, MaxValueRotation) * OffsetRotation;
    }
}
