using Kalvo.Engine.Descriptions;
using static Kalvo.Engine.Descriptions.PlayerPassiveAbility;

namespace Simulation;

/// <summary>Which of the perks on offer an average player takes: more arrows first, then whatever plainly makes him stronger.</summary>
public static class PerkChoice
{
    static readonly PlayerPassiveAbility[][] liking =
    [
        [MultiShot, FrontShot, Ricochet, AttackBoostMajor, AttackSpeedBoostMajor],
        [AttackBoostMinor, AttackSpeedBoostMinor, CriticalMajor, CriticalMinor, Fire, Poison, Lightning, Freeze, FrontDiagonalShot, Piercing, HpBoost],
    ];

    public static PlayerPassiveAbility Of(IEnumerable<PlayerPassiveAbility> offer) =>
        offer.MinBy(perk => liking.TakeWhile(rank => !rank.Contains(perk)).Count());
}
