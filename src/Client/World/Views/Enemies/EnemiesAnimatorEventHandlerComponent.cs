using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>What the clips of an enemy may call. It sits beside the animator.</summary>
public sealed class EnemiesAnimatorEventHandlerComponent : Component
{
    LevelEnemyComponent? enemy;

    public void SelfDestroy() => enemy?.SelfDestroy();

    public void ShowDialog() => (enemy as LevelInteractiveNpcComponent)?.ShowDialog();

    public void HideDialog() => (enemy as LevelInteractiveNpcComponent)?.HideDialog();

    public void Empty() { }

    protected override void OnWake() => enemy = Object.Get<LevelEnemyComponent>(Find.Parents);
}
