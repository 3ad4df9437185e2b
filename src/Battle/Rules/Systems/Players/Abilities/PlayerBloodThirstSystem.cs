using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Players.Abilities;

/// <summary>Heals a hero for each enemy it has killed. An enemy that dies of a burn or a poison was killed by nobody.</summary>
public sealed class PlayerBloodThirstSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var dying = gameState.Enemies.Dies.Owners(gameState);
        if (dying.Count == 0)
            return;

        foreach (var hero in gameState.Players)
        {
            if (gameState.Players.Dies.Contains(hero) || !PlayerHelpers.HasPerk(gameState, hero, PlayerPassiveAbility.BloodThirst))
                continue;

            foreach (var enemy in dying)
                if (gameState.Enemies.Dies[enemy].Attacker == hero)
                    PlayerHelpers.BloodThirstHealth(gameState, hero);
        }
    }
}
