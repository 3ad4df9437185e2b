using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;

namespace ContentBuilder.Campaign;

/// <summary>What a letter of a drawing stands for, as the line below the drawing says.</summary>
abstract record Legend(Place Place);

/// <summary>One certain enemy, the same in every mission: "b = plumdrop carries bow-common", "w = reedsnap in water".</summary>
sealed record NamedEnemy(Place Place, string Name, string? Carries, bool IsInWater) : Legend(Place);

abstract record Hazard(Place Place, EnemyType Type) : Legend(Place);

sealed record Spikes(Place Place) : Hazard(Place, EnemyType.Spikes);

sealed record Spears(Place Place, SpearsDescription Timing) : Hazard(Place, EnemyType.Spears);

sealed record Turret(Place Place, int Start, int Every, string Bullet, int Far, int[] Degrees) : Hazard(Place, EnemyType.ShootingWall);

/// <summary>Runs from so many cells behind its letter (left, or down) to so many ahead of it.</summary>
sealed record Saw(Place Place, Orientation Orientation, int Behind, int Ahead) : Hazard(Place, EnemyType.Saw)
{
    public IEnumerable<Cell> Track(Cell letter) => Enumerable.Range(-Behind, Behind + Ahead + 1)
        .Select(step => Orientation == Orientation.Horizontal ? letter with { X = letter.X + step } : letter with { Y = letter.Y + step });
}
