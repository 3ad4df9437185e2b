// A process has one frame loop.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
