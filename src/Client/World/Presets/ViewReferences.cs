using Game.Worlds.Components;
using Game.Worlds.Components.Enemies;

namespace Game.Presets;

// How presets name the templates of views. Each is built when it is first asked for.

public sealed class LevelEffectReference(string guid) : ResourceReference<LevelEffectComponent>(guid);

public sealed class MonoPoolItemReference(string guid) : ResourceReference<MonoPoolItem>(guid);

public sealed class WeaknessEffectReference(string guid) : ResourceReference<WeaknessEffectComponent>(guid);

public sealed class CircleAbilityEffectReference(string guid) : ResourceReference<CircleAbilityEffectComponent>(guid);

public sealed class WorldLootReference(string guid) : ResourceReference<WorldLootComponent>(guid);

public sealed class LevelEnemyReference(string guid) : ResourceReference<LevelEnemyComponent>(guid);

public sealed class LevelObstacleReference(string guid) : ResourceReference<LevelObstacleComponent>(guid);

public sealed class LevelBulletReference(string guid) : ResourceReference<LevelBulletComponent>(guid);

public sealed class LevelExplosionReference(string guid) : ResourceReference<LevelExplosionComponent>(guid);

public sealed class LineAttackReference(string guid) : ResourceReference<LineAttackComponent>(guid);
