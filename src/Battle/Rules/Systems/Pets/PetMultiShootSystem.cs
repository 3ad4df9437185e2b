using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Entities;

namespace Kalvo.Engine.Game.Systems.Pets;

/// <summary>The further shots of a pet's attack; they come even from a pet without behaviour.</summary>
public sealed class PetMultiShootSystem : MultishootSystem
{
    protected override ITable<MultishootComponent> TableOf(GameState gameState) => gameState.Pets.Multishoot;

    protected override void Fire(GameState gameState, EntityId pet, ref MultishootComponent multishot)
    {
        if (multishot.Type == MultishootType.Bullet)
        {
            FireBullets(gameState, gameState.Pets.Positions[pet], ref multishot, multishot.AfterDeathAbility);
            return;
        }

        var (line, offset) = (multishot.LineDefinition, gameState.DescriptionsProvider.Constants.ShotOffset);
        Pet.CreateLines(gameState, line.StartPosition, line.TargetPosition, line.Attack.WeaponAbility.Front, offset, line.Damage, line.Attack);
    }
}
