using System.Numerics;
using Game.Presets;
using Game.Utils.InstanceManagement;
using Platform;

namespace Game.Worlds;

/// <summary>
/// Shows everything that a level may need for one frame behind the loading screen. What is drawn for the first time costs many frames' worth:
/// a template is built, a mesh made, a sprite painted, a shader compiled. Its copies then wait in their pools. One of these lasts as long as
/// the chapter's environment, and shows nothing twice.
/// </summary>
sealed class WorldWarmUp
{
    /// <summary>A figure's mesh is finer near the camera, so one copy stands by the hero and one so many cells farther.</summary>
    const float FarDistance = 14;

    [Inject] readonly IPrefabInstanceFactory factory = null!;
    [Inject] readonly VFXPreset effects = null!;
    [Inject] readonly MiscWorldEffectsPreset miscEffects = null!;
    [Inject] readonly WeaknessEffectsPreset weaknesses = null!;
    [Inject] readonly CircleAbilityEffectsPreset circles = null!;
    [Inject] readonly WorldLootObjectPreset loot = null!;
    [Inject] readonly TextActorColorsPreset texts = null!;

    readonly HashSet<MonoPoolItem> shown = [];

    /// <param name="cast">The views of all who may appear in the level.</param>
    public void Show(World world, IEnumerable<MonoPoolItem?> cast)
    {
        var roots = world.LevelComponent;
        var rehearsal = world.Lifetime.DefineNested();
        world.Sounds.MuteFor(rehearsal.Lifetime);
        foreach (var template in cast.Concat(SharedTemplates(world))
            .OfType<MonoPoolItem>().Where(template => template.Transform is not UiRect && shown.Add(template)))
            foreach (var distance in (float[])[0, FarDistance])
                ShowCopy(rehearsal.Lifetime, template, roots.TargetPosition + new Vector3(0, 0, distance), roots.Projectiles);

        Game.Context.StartCoroutine(EndAfterDrawing(rehearsal), rehearsal.Lifetime);
    }

    IEnumerable<MonoPoolItem?> SharedTemplates(World world) =>
    [
        .. world.BulletsPreset.Bullets.SelectMany(item => new MonoPoolItem?[] { item.BulletPrefab?.Asset, item.ExplosionPrefab?.Asset }),
        .. world.BulletsPreset.LineAttacks.Select(item => item.Reference.Asset),
        .. world.PointAttackPreset.Items.SelectMany(item => new[] { item.TargetPrefab.Asset, item.UsePrefab.Asset }),
        .. world.TrajectoryLinesPreset.Items.Select(item => item.Prefab.Asset),
        .. effects.Items.Select(item => item.Prefab.Asset),
        .. miscEffects.Items.Select(item => item.Prefab.Asset),
        .. weaknesses.Effects.Select(item => item.Prefab.Asset),
        .. circles.Values.Select(reference => reference.Asset),
        .. loot.Values.Select(reference => reference.Asset),
        texts.DamageTextEffectComponent,
    ];

    void ShowCopy(Lifetime rehearsal, MonoPoolItem template, Vector3 place, Transform parent)
    {
        var copy = factory.Instantiate(template, place, Quaternion.Identity, parent);
        rehearsal.AddAction(copy.ReturnToPool);
        (copy as IRehearsed)?.Rehearse();
    }

    static IEnumerator<Wait> EndAfterDrawing(Lifetime.Definition rehearsal)
    {
        var frame = Clock.Frame;
        while (Clock.Frame == frame)
            yield return Wait.Frame;
        rehearsal.Terminate();
    }
}

/// <summary>A view that has more to show than it does when it leaves its pool.</summary>
interface IRehearsed
{
    /// <summary>Shows all parts of the view, until it is next reset.</summary>
    void Rehearse();
}
