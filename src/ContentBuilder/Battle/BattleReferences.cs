using ContentBuilder.Reading;

namespace ContentBuilder.Battle;

/// <summary>Which members of the battle's records and nodes hold the number of another thing, and of which kind that thing is.</summary>
static class BattleReferences
{
    public static string? KindOf(string member) => member switch
    {
        "BulletId" or "DeathBulletId" or "HolyBulletId" or "DeathBombBulletId" => "bullet",
        "PointAttackId" => "marker",
        "TrajectoryLineId" => "line",
        "EnemyId" => "enemy",
        _ => null,
    };

    /// <summary>The number that a name stands for, or nothing when the member holds a plain value.</summary>
    public static int? Find(Names names, string member, string word, Place place) => KindOf(member) is { } kind ? names.Find(kind, word, place) : null;
}
