using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Providers;

namespace Kalvo.Engine.Utils;

public static class LevelDescriptionUtils
{
    /// <summary>Gives the enemies that a level places at the start the records of their parameters. Those of waves get none.</summary>
    public static void Prepare(LevelDescription level, DescriptionsProvider descriptions)
    {
        foreach (var enemy in level.Enemies ?? [])
        {
            var type = descriptions.RequireEnemy(enemy.Id).Type;
            if (enemy.ParamsObject is not null)
                continue;

            if (!string.IsNullOrEmpty(enemy.Params))
                enemy.ParamsObject = EnemyParamsHelper.ParseParams(enemy.Params, type);
            else if (type.IsMoveRange())
                enemy.ParamsObject = enemy.MoveRange;
        }
    }

    /// <summary>The record that places a character after the boss; an empty one when no description has the type.</summary>
    public static LevelEnemyDescription SpawnNpcAfterBoss(DescriptionsProvider descriptions, EnemyType type, LevelDescription level)
    {
        if (Array.Find(descriptions.Enemies, enemy => enemy.Type == type) is not { } npc)
            return new LevelEnemyDescription();

        var position = NpcHelper.GetSpawnNpcAfterBoss(type, descriptions, level.Size.X, level.Size.Y);
        var objectIds = (level.Obstacles ?? []).Select(obstacle => obstacle.ObjectId).Concat((level.Enemies ?? []).Select(enemy => enemy.ObjectId));
        return new LevelEnemyDescription { ObjectId = objectIds.Append(0).Max() + 1, Id = npc.Id, X = position.X, Y = position.Y };
    }
}
