using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;

namespace Kalvo.Engine.Game.Systems;

/// <summary>The query for the enemies that heroes and their companions can aim at, and that auras reach.</summary>
[Exclude(typeof(EnemyIgnoreTargetComponent))]
public sealed class TargetableEnemies
{
    public PositionComponent[] Positions = null!;
}
