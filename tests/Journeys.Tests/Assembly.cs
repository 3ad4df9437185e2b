// A process has one frame loop.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

[assembly: TestFramework("Journeys.Tests.SideBySide", "Journeys.Tests")]
