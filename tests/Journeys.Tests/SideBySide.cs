using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Journeys.Tests;

/// <summary>Plays one of several equal parts of the journeys, when SideBySide.targets has started a process for each part.</summary>
public sealed class SideBySide(IMessageSink messages) : XunitTestFramework(messages)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) => new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink messages)
        : XunitTestFrameworkExecutor(assembly, sources, messages)
    {
        protected override void RunTestCases(IEnumerable<IXunitTestCase> journeys, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            if (Environment.GetEnvironmentVariable("JOURNEYS_PART")?.Split('/') is [var part, var parts])
            {
                // The ids are hashes: their order spreads the long journeys of a class over the parts.
                journeys = journeys.OrderBy(journey => journey.UniqueID, StringComparer.Ordinal)
                    .Where((_, place) => place % int.Parse(parts) == int.Parse(part) - 1);
            }

            base.RunTestCases([.. journeys], results, options);
        }
    }
}
