using Platform;

namespace Game;

/// <summary>Carries what the running session has yielded so far across a restart.</summary>
public sealed class StageSummaryModel : Controller
{
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly PersistenceConverter converter = null!;

    PersistenceValueSubscriber<StageSummary> summary = null!;

    /// <summary>Setting the object that is here already stores nothing.</summary>
    public StageSummary Summary
    {
        get => summary.Current;
        set => summary.Current = value;
    }

    public void Add(StageSummary stage)
    {
        Summary += stage;
        if (Summary.BattlesCompleted < 0)
            Log.Write(LogType.Error, "Some Error");
    }

    public void Reset() => Summary = new StageSummary();

    protected override void OnPreinitialize() =>
        summary = new(Lifetime, persistence[nameof(StageSummary)]["_summary"], new StageSummary(), converter.CreateConverter(() => new StageSummary()));
}
