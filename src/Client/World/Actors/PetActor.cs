using System.Numerics;
using Game.UI.Presets;
using Game.Worlds.Components.Enemies;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Worlds;

/// <summary>A pet. It moves and attacks as enemies do; its view comes some frames after the actor.</summary>
public sealed class PetActor : EnemyActor
{
    [Inject] readonly PetPrefabPreset petPrefabPreset = null!;

    PetFlightComponent? flight;

    /// <summary>The side of the hero at which it flies, -1 or 1.</summary>
    public float Side { get; set; }

    /// <summary>Where its shots show first; none before its view is there.</summary>
    public Vector3? Beak => flight?.Beak;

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
