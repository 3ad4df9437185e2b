using System.Numerics;
using Game.Presets;
using Game.UI.Base.Components;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Platform;

namespace Game.Worlds;

/// <summary>
/// A thing that an enemy has dropped. It hops to its place and turns there until it is collected, then flies to the hero; a heart waits
/// for nobody. The view outlasts the actor's lifetime: the engine forgets loot long before the room's end brings it in.
/// </summary>
public sealed class LootActor : Actor
{
    [Inject] readonly WorldLootObjectPreset preset = null!;
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly VFXPreset vfxPreset = null!;
    [Inject] readonly MiscWorldEffectsPreset miscEffects = null!;
    [Inject] readonly WorldViewController view = null!;

    LootTypeTextComponent? text;
    Motion? drop;
    bool isCollecting, hasLanded, isAbsorbed;

    public LootType LootType { get; set; }
    public int LootId { get; set; }
    public int Count { get; set; }

    /// <summary>The point where the loot lands.</summary>
    public Point2F TargetPoint { get; set; }

    /// <summary>The hero to whom the loot flies. After a revival that is another one than when it fell.</summary>
    public Actor? Picker => view.Actors.Player;

    public WorldLootComponent Component { get; private set; } = null!;

    /// <summary>None: the engine does not move loot.</summary>
    public override LevelActorComponent? ActorComponent => null;

    /// <summary>Whether this loot comes by the dozen.</summary>
    bool IsSmall => LootType is LootType.Coins or LootType.Experience or LootType.Heart;

    string? DropView => LootType switch
    {
        LootType.Weapon => Descriptions.GetWeapon(LootId)?.DropView,
        LootType.Armor => Descriptions.GetArmor(LootId)?.DropView,
        LootType.Totem => Descriptions.GetTotem(LootId)?.DropView,
        LootType.Pet => Descriptions.GetPet(LootId)?.DropView,
        _ => null,
    };

    /// <summary>Lets it fly to the picker and calls back on arrival. Only the first call counts, and none for a heart.</summary>
    public void Collect(Action? onComplete)
    {
        if (isCollecting)
            return;

        isCollecting = true;
        drop?.Kill();
        FlyToPicker(onComplete);
    }

    protected override void OnInitialized()
    {
        if (preset.OverrideLoot)
        {
            LootType = preset.OverrideType;
            LootId = preset.OverrideId;
        }

        var template = preset.GetResourceSection(LootType)?.GetValueOrDefault(DropView ?? "") ?? preset[LootType];
        Component = Factory.Instantiate(template.Asset!, Roots.Obstacles, ToScene(Position));
        Component.Object.Name = $"{LootType}, LootId = {LootId}, UniqueId = {UniqueId}";
        Component.AngularSpeed = preset.AngularSpeed;
        Component.BackLight?.Active = true;
        if (!IsSmall)
            ShowText();

        var falling = Motions.Sequence().Then(Motions.Value(0f, 1f, Scaled(preset.DropTime), ShowDrop).Ease(Ease.Linear)).Pause(Scaled(preset.CollectionDelay));
        isCollecting = LootType == LootType.Heart;
        if (isCollecting)
            falling.Call(() => FlyToPicker(null));
        drop = falling.ToLifetime(WorldLifetime);
    }

    /// <summary>The preset's times are shares of the loot's life in the engine. The time of collecting is drawn anew at each call.</summary>
    float Scaled(float seconds) =>
        seconds / (preset.DropTime + preset.CollectionDelay + preset.CollectionTime) * ToSecond(Descriptions.Constants.LootLifeTicks);

    void ShowText()
    {
        if (!miscEffects.TryGetObject(MiscWorldEffectKind.LootTypeUI, out var template))
            return;

        text = (LootTypeTextComponent)Factory.Instantiate(template, uiRoots.Menu);
        text.Init(LootType.ToString(), Component.Transform, uiRoots.UICamera, Roots.CurrentCamera);
    }

    void ShowDrop(float progress)
    {
        var ground = Vector3.Lerp(ToScene(Position), ToScene(TargetPoint), preset.XZCurve.At(progress));
        Component.Transform.Position = ground with { Y = float.Lerp(preset.MinY, preset.MaxY, preset.YCurve.At(progress)) };
        SoundOnce(ref hasLanded, progress > preset.DropSoundMarkerTime, IsSmall ? AudioId.CoinsOnTheGround : AudioId.ItemDrop);
    }

    /// <summary>From wherever it is: the last drop of a room is collected in mid-air.</summary>
    void FlyToPicker(Action? onComplete)
    {
        var start = Component.Transform.Position;
        Component.AngularSpeed = 0;
        Motions.Value(0f, 1f, Scaled(preset.CollectionTime), progress =>
        {
            Component.Transform.Position = Vector3.Lerp(start, ToScene(Picker?.Position ?? TargetPoint), progress);
            SoundOnce(ref isAbsorbed, progress > preset.CollectionSoundMarkerTime, AudioId.CoinsAbsorbed);
        }).Ease(Ease.InBack).Completed(() => Arrive(onComplete)).ToLifetime(WorldLifetime);
    }

    void Arrive(Action? onComplete)
    {
        var place = Component.Transform.Position;
        text?.Dispose();
        Component.Dispose();
        onComplete?.Invoke();
        if (LootType == LootType.Experience && !WorldLifetime.IsTerminated && vfxPreset.TryGetObject(VisualEffects.StarsUp, out var stars))
            Factory.Instantiate(stars, place, Quaternion.Identity, Roots.Obstacles).Dispose(stars.Duration);
    }

    void SoundOnce(ref bool hasSounded, bool isDue, AudioId sound)
    {
        if (hasSounded || !isDue)
            return;

        hasSounded = true;
        BattleSounds.Play(sound, Component.Transform.Position.X);
    }
}
