using Kalvo.Engine.Providers;

namespace Kalvo.Engine;

/// <summary>What every command, system and behaviour node of a run may ask for.</summary>
public sealed class EngineContext
{
    public EngineConfiguration Configuration = null!;
    public EngineState State = null!;
    public EngineInputs Inputs = null!;
    public Engine Engine = null!;
    public EngineSystems Systems = null!;
    public EngineOutputs Output = null!;
    public EngineEnvironment Environment;
    public DescriptionsProvider Providers = null!;

    /// <summary>The seed of the present world.</summary>
    public int RandomSeed;
}
