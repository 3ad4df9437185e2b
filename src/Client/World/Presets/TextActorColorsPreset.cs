using Game.Worlds.Components;
using Game.Worlds.ViewTemplates;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Presets;

/// <summary>The floating texts of a battle, and their colours by what has hit.</summary>
public sealed class TextActorColorsPreset
{
    public ColorItem[] Items { get; init; } = [];

    public TextEffectComponent TextEffectComponent => field ??= TextTemplates.Message();
    public DamageTextEffectComponent DamageTextEffectComponent => field ??= TextTemplates.Damage();

    /// <summary>None is red, which is the colour of what hurts the hero.</summary>
    public static TextActorColorsPreset Standard() => new()
    {
        Items =
        [
            new(DamageAbility.IsCritical, Colour.Parse("#FFC42B")),
            new(DamageAbility.IsHeadShot, Colour.Parse("#FFD75E")),
            new(DamageAbility.IsHolyTouch, Colour.Parse("#FFF1A0")),
            new(DamageAbility.IsDeathBomb, Colour.Parse("#FFD0A0")),
            new(DamageAbility.Fire, Colour.Parse("#FF9A3C")),
            new(DamageAbility.Poison, Colour.Parse("#D08CFF")),
            new(DamageAbility.Freeze, Colour.Parse("#8AE0FF")),
            new(DamageAbility.Lightning, Colour.Parse("#FFF06A")),
        ],
    };

    /// <summary>White for a value that is not listed as a whole.</summary>
    public Colour GetItemColor(DamageAbility ability)
    {
        foreach (var item in Items)
            if (item.Ability == ability)
                return item.CurrentColor;
        return Colour.White;
    }

    public sealed record ColorItem(DamageAbility Ability, Colour CurrentColor);
}
