using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Bullets;

/// <summary>Slows a splash bullet that would fly past its mark in this tick; in the next tick it bursts there.</summary>
public sealed class BulletSpeedControlSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var manager = gameState.Bullets;
        foreach (var id in manager)
        {
            ref var bullet = ref manager.Bullets.RawComponents[id.Index];
            if (gameState.DescriptionsProvider.GetBullet(bullet.BulletId)!.Type != BulletType.Splash)
                continue;

            var position = manager.Positions.RawComponents[id.Index].Position;
            var distance = MathHelpers.Distance(position, bullet.ExactTargetPosition);
            if (distance >= bullet.DistancePerSecond / gameState.DescriptionsProvider.Constants.TicksPerSecond)
                continue;

            var velocity = MathHelpers.PolarRad(distance, MathHelpers.GetAngleRadian(position, bullet.ExactTargetPosition));
            gameState.Physics.SetLinearVelocity(manager.Physics.RawComponents[id.Index].Body, velocity);
            manager.Delete[id] = default;
        }
    }
}
