using System.Numerics;
using Game.Presets;
using Game.Worlds.Components;
using Platform;

namespace Game.Worlds;

/// <summary>A cell of wall or water.</summary>
public sealed class ObstacleActor : Actor
{
    [Inject] readonly LevelPreset levelPreset = null!;

    LevelObstacleComponent? view;

    public int Id { get; set; }

    public override LevelActorComponent? ActorComponent => view;

    protected override void OnInitialized()
    {
        if (!levelPreset.TryGetObstacleById(Id, out var template))
        {
            Log.Write(LogType.Error, $"Obstacle not found:{Id}");
            return;
        }
        if (template == null)
        {
            Log.Write(LogType.Error, $"Obstacle id:{Id} view is null");
            return;
        }

        view = Factory.Instantiate(template, ToScene(Position, template.Transform.Position.Y), Quaternion.Identity, Roots.Obstacles);
        Lifetime.AddAction(view.ReturnToPool);
    }
}
