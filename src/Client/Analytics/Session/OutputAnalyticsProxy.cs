using Kalvo.Engine.Outputs;

namespace Game.Analytics;

/// <summary>Passes the outputs of a battle on to statistics, analytics and tutorials. They are only lent: a listener copies what it keeps.</summary>
public sealed class OutputAnalyticsProxy : Controller
{
    Signal<Output> onOutput = null!;

    public ISignalSubsribe<Output> OnOutput => onOutput;

    public void Execute(Output output) => onOutput.Fire(output);

    protected override void OnPreinitialize() => onOutput = new(Lifetime);
}
