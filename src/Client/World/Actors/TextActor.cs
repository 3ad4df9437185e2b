using System.Globalization;
using System.Numerics;
using Game.Presets;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Platform;

namespace Game.Worlds;

/// <summary>One floating number or word. It stands for no entity; its lifetime ends when the text has faded.</summary>
public sealed class TextActor
{
    const float CriticalEmphasis = 1.5f, ElementalEmphasis = 0.75f, HeroEmphasis = 1.25f;

    static readonly Colour red = new(1, 0, 0), green = new(0, 1, 0);

    /// <summary>The colour of what the hero loses; nothing that she deals has it.</summary>
    static readonly Colour heroLoss = Colour.Parse("#FF3D4F");

    [Inject] readonly WorldRoots roots = null!;
    [Inject] readonly TextActorColorsPreset preset = null!;
    [Inject] readonly VFXPreset vfxPreset = null!;
    [Inject] readonly IPrefabInstanceFactory factory = null!;
    [Inject] readonly FloatingTextComponent.Crowd crowd = null!;

    Lifetime.Definition definition = null!;

    public Lifetime Lifetime => definition.Lifetime;

    public void Init(Lifetime lifetime) => definition = lifetime.DefineNested();

    public void ShowMissHitTextEffect(Point2F point) => Create(preset.TextEffectComponent, point).SetText(ScriptLocalization.MissedAttack, null);

    public void ShowAddHpTextEffect(int heal, Point2F point) => Create(preset.DamageTextEffectComponent, point).SetText(heal, false, green, addPlus: true);

    public void ShowChangeMaximumHpText(int count, Point2F point, bool decrease)
    {
        var text = string.Format(CultureInfo.InvariantCulture, ScriptLocalization.HeroHudHpChange, decrease ? $"-{count}" : $"+{count}");
        Create(preset.TextEffectComponent, point).SetText(text, decrease ? red : green, null);
    }

    public void ShowHeroDamage(int damage, Point2F point)
    {
        var text = Create(preset.DamageTextEffectComponent, point);
        text.Emphasis = HeroEmphasis;
        text.SetText(-damage, decrease: true, heroLoss, addPlus: false);
    }

    /// <summary>Shows the health that an enemy loses.</summary>
    /// <param name="parentId">The enemy from whom lightning has leapt over, or 0.</param>
    public void ShowDamageTextEffect(DamageAbility ability, DamageKind kind, int damage, Point2F point, UniqueId parentId, Point2F parentPosition)
    {
        if (ability.HasFlag(DamageAbility.IsHeadShot))
            Create(preset.TextEffectComponent, point).SetText(ScriptLocalization.HeadShot_Name, preset.GetItemColor(DamageAbility.IsHeadShot), null);
        else
            ShowNumber(ability, kind, damage, point);

        if (ability.HasFlag(DamageAbility.Lightning) && parentId.Id != 0 && parentPosition != Point2F.Zero)
            ShowBridge(parentPosition, point);
    }

    /// <summary>A blow is coloured by what kind it is, and all else by its element.</summary>
    void ShowNumber(DamageAbility ability, DamageKind kind, int damage, Point2F point)
    {
        var isBlow = kind is DamageKind.Ranged or DamageKind.Melee;
        var text = Create(preset.DamageTextEffectComponent, point);
        text.Emphasis = !isBlow ? ElementalEmphasis : ability.HasFlag(DamageAbility.IsCritical) ? CriticalEmphasis : 1;
        text.SetText(-damage, decrease: true, preset.GetItemColor(ability & (isBlow ? DamageAbility.NoElemental : DamageAbility.IsElemental)), addPlus: false);
    }

    void ShowBridge(Point2F from, Point2F to)
    {
        if (!vfxPreset.TryGetObject(VisualEffects.FlashBridge, out var template))
            return;

        var bridge = (FlashBridgeComponent)factory.Instantiate(template, from.ToScene(roots.WorldToScene), Quaternion.Identity, roots.Projectiles);
        bridge.ActiveFlashBridge(from, to, roots.WorldToScene);
    }

    T Create<T>(T template, Point2F point) where T : FloatingTextComponent
    {
        var text = factory.Instantiate(template, roots.Projectiles, point.ToScene(preset.TextEffectComponent.ShiftY, roots.WorldToScene));
        text.Init(definition, crowd);
        return text;
    }

    /// <summary>Fills the pools of the texts before a battle.</summary>
    public sealed class Initializer
    {
        const int InitialMessagePoolCount = 10, InitialDamagePoolCount = 10;

        [Inject] readonly IPrefabInstanceFactory factory = null!;
        [Inject] readonly TextActorColorsPreset preset = null!;

        public void Init()
        {
            factory.FillPool(preset.TextEffectComponent, InitialMessagePoolCount);
            factory.FillPool(preset.DamageTextEffectComponent, InitialDamagePoolCount);
        }
    }
}
