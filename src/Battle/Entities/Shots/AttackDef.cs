using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Managers;

/// <summary>What a behaviour node says about an attack; bullets and lines are made from it.</summary>
public struct AttackDef
{
    public MoveAbility MoveAbility;
    public float DistancePerSecond;
    public float Weight;
    public int BulletId;
    public int Damage;
    public DamageAbility DamageAbility;
    public DamageKind DamageKind;
    public float LineWidth;
    public float LineLength;
    public int LineTicks;
    public int LineDelayTicks;
    public int BouncyWalls;
    public int Piercing;
    public int Ricochet;
    public WeaponAbility WeaponAbility;
    public BulletAfterDeath AfterDeathAbility;
    public AttackFocusType Aimed;
    public float AttackRadius;
    public float TargetRadius;
    public AttackType AttackType;
    public float SinusoidBackDistance;
    public float SinusoidWidth;
    public float SinusoidFrequency;
    public float SinusoidFullWidthByDistance;
    public bool BulletReturn;
    public bool UseCustomDirection;
    public float DirectionInDegrees;
    public int BulletCountInCustomDirection;

    /// <summary>The shot of this attack, as far as it is the same for enemies and pets.</summary>
    internal readonly BulletDef ToShot(BulletDescription bullet, in Aim aim, in GenerateDamageInfo damage) => aim.ToShot(bullet, damage) with
    {
        BouncyWalls = BouncyWalls,
        Piercing = Piercing,
        Ricochet = Ricochet,
        MoveAbility = MoveAbility,
        DistancePerSecond = DistancePerSecond,
        Weight = Weight,
        Aimed = Aimed,
        AttackType = AttackType,
    };
}
