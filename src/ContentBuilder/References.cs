using ContentBuilder.Reading;

namespace ContentBuilder;

/// <summary>Which members hold the number of another thing, and of which kind that thing is.</summary>
static class References
{
    static readonly Dictionary<string, string> kinds = new()
    {
        ["BulletId"] = "bullet",
        ["DeathBulletId"] = "bullet",
        ["HolyBulletId"] = "bullet",
        ["DeathBombBulletId"] = "bullet",
        ["PointAttackId"] = "marker",
        ["TrajectoryLineId"] = "line",
        ["EnemyId"] = "enemy",
        ["RouletteId"] = "wheel",
        ["RouletteAdvertisingId"] = "wheel",
    };

    /// <summary>The number that a name stands for, or nothing when the member holds a plain value.</summary>
    public static int? Battle(Names names, string member, string word, Place place) =>
        kinds.TryGetValue(member, out var kind) ? names.Find(kind, word, place) : null;
}
