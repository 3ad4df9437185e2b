using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;

namespace Kalvo.Engine.Game.Managers;

/// <summary>The entities of bullets, and how they are made.</summary>
public sealed partial class BulletEntityManager : GameEntityManager
{
    public readonly ITable<PositionComponent> Positions;
    public readonly ITable<BulletComponent> Bullets;
    public readonly ITable<OwnerComponent> Owners;
    public readonly ITable<BulletDeleteComponent> Delete;
    public readonly ITable<DieComponent> Dies;
    public readonly ITable<PhysicComponent> Physics;
    public readonly ITable<SinusoidBulletComponent> SinusoidBullet;

    public BulletEntityManager(GameState state) : base(state)
    {
        Register(out Positions);
        Register(out Bullets);
        Register(out Owners);
        Register(out Delete);
        Register(out Dies);
        Register(out Physics, new BulletPhysicComponentHook(state));
        Register(out SinusoidBullet);
    }
}
