using System.Diagnostics.CodeAnalysis;
using Game.Worlds.Components.Enemies;

namespace Game.Presets;

/// <summary>
/// Pets that have a look of their own, by their id. The game's pets look like all of their type: see <see
/// cref="UI.Presets.PetPrefabPreset"/>.
/// </summary>
public sealed class PetPreset
{
    public Enemy[] Pets { get; init; } = [];

    public bool TryGetById(int id, [NotNullWhen(true)] out LevelEnemyComponent? template) =>
        (template = Array.FindLast(Pets, pet => pet.Id == id)?.Object) != null;

    public sealed record Enemy(int Id, LevelEnemyComponent Object);
}
