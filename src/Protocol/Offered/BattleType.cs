namespace Shared.Types.Enums;

/// <summary>Offered to authors: a battle alone, or with a clan member's hero at one's side.</summary>
public enum BattleType
{
    Campaign = 0, Snapshot = 1,
}
