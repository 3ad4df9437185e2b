using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Presets;

/// <summary>The icons of the abilities, and the frames that they stand in.</summary>
public sealed class AbilitySkillsPreset
{
    public enum FrameType { Round = 0, Hexagon = 1 }

    public EnumImage[] Images { get; init; } = [];

    public static AbilitySkillsPreset Standard() => new()
    {
        Images =
        [
            Of(PlayerPassiveAbility.AttackBoostMajor, "attack"),
            Of(PlayerPassiveAbility.AttackSpeedBoostMajor, "attack-speed"),
            Of(PlayerPassiveAbility.HpBoost, "max-health"),
            Of(PlayerPassiveAbility.FrontShot, "front-shot"),
            Of(PlayerPassiveAbility.MultiShot, "multi-shot"),
            Of(PlayerPassiveAbility.FrontDiagonalShot, "diagonal-shot"),
            Of(PlayerPassiveAbility.Ricochet, "ricochet"),
            Of(PlayerPassiveAbility.Piercing, "piercing"),
            Of(PlayerPassiveAbility.Fire, "fire", FrameType.Hexagon),
            Of(PlayerPassiveAbility.Freeze, "freeze", FrameType.Hexagon),
            Of(PlayerPassiveAbility.Poison, "poison", FrameType.Hexagon),
            Of(PlayerPassiveAbility.Lightning, "lightning", FrameType.Hexagon),
            Of(PlayerPassiveAbility.BloodThirst, "vampire"),
            Of(PlayerPassiveAbility.Shield, "shield"),
            Of(PlayerPassiveAbility.ExtraLife, "extra-life"),
            Of(PlayerPassiveAbility.DeathBomb, "bomb"),
            Of(PlayerPassiveAbility.Dodge, "dodge"),
            Of(PlayerPassiveAbility.FreezeSword, "ice-sword", FrameType.Hexagon),
        ],
    };

    public EnumImage? GetSpriteData(PlayerPassiveAbility ability) => Array.Find(Images, image => image.SkillType.Equals(ability));
    public Sprite? GetSprite(PlayerPassiveAbility ability) => GetSpriteData(ability)?.Sprite;
    public FrameType GetFrameType(PlayerPassiveAbility ability) => GetSpriteData(ability)?.FrameType ?? FrameType.Round;

    static EnumImage Of(PlayerPassiveAbility ability, string icon, FrameType frame = FrameType.Round) => new(Sprite.Of($"ability/{icon}"), ability, frame);

    public sealed record EnumImage(Sprite? Sprite, PlayerPassiveAbility SkillType, FrameType FrameType);
}
