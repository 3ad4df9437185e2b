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
            Of(PlayerPassiveAbility.AttackBoostMinor, "attack"),
            Of(PlayerPassiveAbility.AttackBoostMajor, "attack-major"),
            Of(PlayerPassiveAbility.AttackBoostAfterDamage, "attack-after-hit"),
            Of(PlayerPassiveAbility.AttackSpeedBoostMinor, "attack-speed"),
            Of(PlayerPassiveAbility.AttackSpeedBoostMajor, "attack-speed-major"),
            Of(PlayerPassiveAbility.CriticalMinor, "critical"),
            Of(PlayerPassiveAbility.CriticalMajor, "critical-major"),
            Of(PlayerPassiveAbility.CriticalAfterDamage, "critical-after-hit"),
            Of(PlayerPassiveAbility.HeadShot, "head-shot"),
            Of(PlayerPassiveAbility.DestroyingShoot, "weaken"),

            Of(PlayerPassiveAbility.FrontShot, "front-shot"),
            Of(PlayerPassiveAbility.FrontDiagonalShot, "diagonal-shot"),
            Of(PlayerPassiveAbility.MultiShot, "multi-shot"),
            Of(PlayerPassiveAbility.BackShot, "back-shot"),
            Of(PlayerPassiveAbility.SideShot, "side-shot"),
            Of(PlayerPassiveAbility.BackDiagonalShot, "back-diagonal-shot"),
            Of(PlayerPassiveAbility.Piercing, "piercing"),
            Of(PlayerPassiveAbility.BouncyWall, "bouncy-wall"),
            Of(PlayerPassiveAbility.Ricochet, "ricochet"),

            Of(PlayerPassiveAbility.Fire, "fire", FrameType.Hexagon),
            Of(PlayerPassiveAbility.Freeze, "freeze", FrameType.Hexagon),
            Of(PlayerPassiveAbility.Poison, "poison", FrameType.Hexagon),
            Of(PlayerPassiveAbility.Lightning, "lightning", FrameType.Hexagon),
            Of(PlayerPassiveAbility.FireCircle, "circle-flame", FrameType.Hexagon),
            Of(PlayerPassiveAbility.FreezeCircle, "circle-ice", FrameType.Hexagon),
            Of(PlayerPassiveAbility.PoisonCircle, "circle-venom", FrameType.Hexagon),
            Of(PlayerPassiveAbility.LightningCircle, "circle-amethyst", FrameType.Hexagon),
            Of(PlayerPassiveAbility.FireSword, "sword-flame", FrameType.Hexagon),
            Of(PlayerPassiveAbility.FreezeSword, "sword-ice", FrameType.Hexagon),
            Of(PlayerPassiveAbility.PoisonSword, "sword-venom", FrameType.Hexagon),
            Of(PlayerPassiveAbility.LightningSword, "sword-amethyst", FrameType.Hexagon),
            Of(PlayerPassiveAbility.HolyTouch, "holy-touch", FrameType.Hexagon),
            Of(PlayerPassiveAbility.HolyDeath, "holy-death", FrameType.Hexagon),
            Of(PlayerPassiveAbility.DeathBomb, "bomb", FrameType.Hexagon),
            Of(PlayerPassiveAbility.Shield, "shield", FrameType.Hexagon),

            Of(PlayerPassiveAbility.HpBoost, "max-health"),
            Of(PlayerPassiveAbility.StrongHeart, "strong-heart"),
            Of(PlayerPassiveAbility.BloodThirst, "vampire"),
            Of(PlayerPassiveAbility.ExtraLife, "extra-life"),
            Of(PlayerPassiveAbility.Dodge, "dodge"),
            Of(PlayerPassiveAbility.ImmortalStar, "immortal-star"),
            Of(PlayerPassiveAbility.ImmortalOnStart, "immortal-on-start"),
            Of(PlayerPassiveAbility.ImmortalAfterDamage, "immortal-after-hit"),
            Of(PlayerPassiveAbility.SlowProjectile, "slow-shots"),
            Of(PlayerPassiveAbility.SpeedOfTheWing, "speed"),
            Of(PlayerPassiveAbility.MoveThroughWalls, "through-walls"),
            Of(PlayerPassiveAbility.MoveThroughWater, "through-water"),
            Of(PlayerPassiveAbility.IncreaseCoins, "more-coins"),
            Of(PlayerPassiveAbility.IncreaseExperience, "more-experience"),

            Of(PlayerPassiveAbility.Wingman, "spirit-shield"),
            Of(PlayerPassiveAbility.SpiritAttackBoost, "spirit-attack"),
            Of(PlayerPassiveAbility.SpiritAttackSpeedBoost, "spirit-speed"),
            Of(PlayerPassiveAbility.SpiritCriticalBoost, "spirit-critical"),
            Of(PlayerPassiveAbility.SpiritFrontArrow, "spirit-front-shot"),
            Of(PlayerPassiveAbility.SpiritMultiShot, "spirit-multi-shot"),
            Of(PlayerPassiveAbility.SpiritDiagonalFront, "spirit-diagonal-shot"),
        ],
    };

    public EnumImage? GetSpriteData(PlayerPassiveAbility ability) => Array.Find(Images, image => image.SkillType.Equals(ability));
    public Sprite? GetSprite(PlayerPassiveAbility ability) => GetSpriteData(ability)?.Sprite;
    public FrameType GetFrameType(PlayerPassiveAbility ability) => GetSpriteData(ability)?.FrameType ?? FrameType.Round;

    static EnumImage Of(PlayerPassiveAbility ability, string icon, FrameType frame = FrameType.Round) => new(Sprite.Of($"ability/{icon}"), ability, frame);

    public sealed record EnumImage(Sprite? Sprite, PlayerPassiveAbility SkillType, FrameType FrameType);
}
