using System.Numerics;
using Game.UI.Presets;
using Game.Worlds.Components.Enemies;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Platform;

namespace Game.Worlds;

/// <summary>A pet. It moves and attacks as enemies do; its view comes some frames after the actor.</summary>
public sealed class PetActor : EnemyActor
{
    /// <summary>The engine doesn't tell that a pet winds up, so it does so while its shot leaves.</summary>
    const int PeckTicks = 3;

    [Inject] readonly PetPrefabPreset petPrefabPreset = null!;

    PetFlightComponent? flight;
    int lastPeck;

    /// <summary>The side of the hero at which it flies, -1 or 1.</summary>
    public float Side { get; set; }

    /// <summary>Where its shots show first; none before its view is there.</summary>
    public Vector3? Beak => flight?.Beak;

    /// <summary>A shot has left it. Of those that leave in one tick only the first is sure to fly straight at the target.</summary>
    public void Peck(Point2F target, int tick)
    {
        if (tick == lastPeck)
            return;

        lastPeck = tick;
        AttackDirection(PeckTicks, target);
    }

    /// <summary>It turns to the target as seen from its flying figure, from which its shots leave too.</summary>
    protected override void OnRotateToPoint(Point2F target)
    {
        if (Beak is not { } beak)
            return;

        var way = ToScene(target) - beak;
        Component?.TargetRotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), 0, 0);
    }

    protected override void OnLivingActorInitialized() => LoadView();

    async void LoadView()
    {
        var loading = Lifetime.DefineNested();
        using var cancellation = new CancellationTokenSource();
        loading.Lifetime.AddAction(cancellation.Cancel);
        try
        {
            var prefab = await petPrefabPreset.GetPrefab(Descriptions.GetPet(Id)!.Type.ToString(), cancellation.Token);
            if (!loading.IsTerminated && prefab?.Get<LevelEnemyComponent>() is { } template)
                Show(template);
        }
        catch (Exception e)
        {
            if (!loading.IsTerminated)
                Log.Exception(e);
        }
        finally
        {
            loading.Terminate();
        }
    }

    void Show(LevelEnemyComponent template)
    {
        var view = CreateView(template);
        flight = view.Object.Get<PetFlightComponent>();
        flight?.Follow(Roots, Side, () => World.State.Has(PlayerPassiveAbility.Wingman));
        view.Appear();
    }
}
