using Game.UI.Presets;
using Game.Worlds.Components.Enemies;
using Platform;

namespace Game.Worlds;

/// <summary>A pet. It moves and attacks as enemies do; its view comes some frames after the actor.</summary>
public sealed class PetActor : EnemyActor
{
    [Inject] readonly PetPrefabPreset petPrefabPreset = null!;

    protected override void OnLivingActorInitialized() => LoadView();

    async void LoadView()
    {
        var loading = Lifetime.DefineNested();
        using var cancellation = new CancellationTokenSource();
        loading.Lifetime.AddAction(cancellation.Cancel);
        try
        {
            var prefab = await petPrefabPreset.GetPrefab(Descriptions.GetPet(Id)!.Type.ToString(), cancellation.Token);
            if (!loading.IsTerminated && prefab?.Get<LevelEnemyComponent>() is { } template) CreateView(template).Appear();
        }
        catch (Exception e)
        {
            if (!loading.IsTerminated) Log.Exception(e);
        }
        finally
        {
            loading.Terminate();
        }
    }
}
