namespace Kalvo.Engine.Game.Nodes.Enemies.Animations;

/// <summary>The animations that behaviour can ask of an enemy; what each means is up to its view.</summary>
public enum Animation
{
    Undefined = 0,
    SpawnUnit = 1,
    ContinueAttackBegin = 2,
    ContinueAttackEnd = 3,
    AttackSpecial = 4,
    AttackAdditional = 5,
    StartFight = 6,
    AttackAdditionalBegin = 7,
    AttackAdditionalEnd = 8,
    AttackSpecialBegin = 9,
    AttackSpecialEnd = 10,
    AttackUltimate = 11,
    TeleportationBegin = 12,
    TeleportationEnd = 13,
    HardJumpBegin = 14,
    HardJumpEnd = 15,
}
