namespace Kalvo.Engine;

/// <summary>Offered to authors: makes an engine for those who need no more of it than its interface.</summary>
public static class EngineFactory
{
    public static IEngine Create(EngineConfiguration configuration) => new Engine(configuration);
}
