using Settings.Game;

namespace Server.Features.Competitions;

/// <summary>One run of a competition for everybody. It follows from the clock alone; only its tournaments are stored.</summary>
sealed record Edition(Competition Competition, CompetitionRules Rules, DateTime Begin)
{
    /// <summary>What clients know as the tournament's id, from the announcement on, when no tournament has been drawn yet.</summary>
    public ObjectId Id { get; } = ObjectId.Parse($"{(int)Competition.Type + 1:x16}{Begin.Ticks:x16}");

    public IEnumerable<int> Rounds => Enumerable.Range(Rules.FirstRound, Rules.Finished - Rules.FirstRound);

    public int StageAt(DateTime time) => Rules.StageAt(Begin, time);

    /// <summary>This instant is still the earlier stage's.</summary>
    public DateTime StartOf(int stage) => Begin + Rules.DelayOf(stage);

    public DateTime EndOf(int stage) => stage < Rules.Finished ? StartOf(stage + 1) : Begin + Rules.Duration;
}
