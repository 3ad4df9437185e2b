using System.Diagnostics.CodeAnalysis;
using Game.Worlds.Components;
using static Game.Worlds.ViewTemplates.ShotTemplates;

namespace Game.Presets;

/// <summary>How everything that flies looks, sounds and ends, by the view's name in the game data.</summary>
public sealed class BulletsPreset
{
    /// <summary>Pets shoot all the time, and are helpers.</summary>
    const float PetVolume = 0.3f;

    public BulletPresetItem[] Bullets { get; init; } = [];
    public LineAttackPreset[] LineAttacks { get; init; } = [];

    Dictionary<string, BulletPresetItem> BulletsByName => field ??= Bullets.By(item => item.Name);
    Dictionary<string, LineAttackPreset> LineAttacksByName => field ??= LineAttacks.ToDictionary(item => item.Name);

    public static BulletsPreset Standard() => new()
    {
        Bullets =
        [
            OfWeapon("arrow", AudioId.ArrowShot),
            OfWeapon("boomerang", AudioId.BoomerangThrow, Flight.Whirling),
            OfWeapon("knife", AudioId.DaggerThrow),
            OfWeapon("axe", AudioId.AxeThrow, Flight.Whirling),
            Friendly("holy", "shot-holy", AudioId.MagicMissile),
            Friendly("death-bomb", "shot", AudioId.Throw_bomb, Flight.Lobbed),
            Friendly("pet-fire", "shot-pet-fire", AudioId.Throw_attack, volume: PetVolume),
            Friendly("pet-water", "shot-pet-water", AudioId.BallAttack, volume: PetVolume),
            Friendly("pet-energy", "shot-pet-energy", AudioId.MagicMissile, volume: PetVolume),
            Friendly("pet-earth", "shot", AudioId.StoneThrow, Flight.Whirling, PetVolume),
            Hostile("stone", AudioId.StoneThrow, Flight.Whirling),
            Hostile("seed", AudioId.Throw_attack),
            Hostile("bone", AudioId.Throw_attack, Flight.Whirling),
            Hostile("spell", AudioId.MagicMissile, Flight.Whirling),
            Hostile("bolt", AudioId.DaggerThrow),
            Hostile("ember", AudioId.FireBreath),
            Hostile("bubble", AudioId.BallAttack),
            Hostile("quill", AudioId.DaggerThrow),
            Hostile("hammer", AudioId.AxeThrow, Flight.Whirling),
            Hostile("burst", AudioId.Throw_bomb, Flight.Lobbed),
            new("beam", null, null, AudioId.BeamAttack),
            new("vine", null, null, AudioId.Wind_attack_strong),
        ],
        LineAttacks = [new("beam", Beam("beam")), new("vine", Beam("vine"))],
    };

    public bool TryGetBulletByView(string? view, [NotNullWhen(true)] out LevelBulletComponent? template) =>
        (template = Find(view)?.BulletPrefab?.Asset) != null;

    public bool TryGetExplosionByView(string? view, [NotNullWhen(true)] out LevelExplosionComponent? template) =>
        (template = Find(view)?.ExplosionPrefab?.Asset) != null;

    /// <param name="volume">1 for the sound's own.</param>
    public bool TryGetAudioIdByView(string? view, out AudioId sound, out float volume)
    {
        var item = Find(view);
        sound = item?.ShotSounds ?? AudioId.None;
        volume = item?.Volume ?? 1;
        return item != null;
    }

    public bool TryGetLineAttackByView(string? view, [NotNullWhen(true)] out LineAttackComponent? template) =>
        (template = LineAttacksByName.GetValueOrDefault(view ?? "")?.Reference.Asset) != null;

    BulletPresetItem? Find(string? view) => BulletsByName.GetValueOrDefault(view ?? "");

    static BulletPresetItem OfWeapon(string view, AudioId sound, Flight flight = Flight.Straight) =>
        new(view, Bullet(view, "shot", flight, isOfWeapon: true), Explosion("hit-friend"), sound);

    static BulletPresetItem Friendly(string view, string trail, AudioId sound, Flight flight = Flight.Straight, float volume = 1) =>
        new(view, Bullet(view, trail, flight), Explosion("hit-friend"), sound, volume);

    static BulletPresetItem Hostile(string view, AudioId sound, Flight flight = Flight.Straight) =>
        new(view, Bullet(view, "shot-enemy", flight), Explosion("hit-wall"), sound);

    public sealed record BulletPresetItem(
        string Name, LevelBulletReference? BulletPrefab, LevelExplosionReference? ExplosionPrefab, AudioId ShotSounds, float Volume = 1);

    public sealed record LineAttackPreset(string Name, LineAttackReference Reference);
}
